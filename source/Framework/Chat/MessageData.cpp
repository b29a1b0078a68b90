#include "Framework/Chat/MessageData.h"

void MessageData::Fields(FieldList& f)
{
    f("a", userId)("b", userName)("f", displayName)("c", profilePic)("d", type)("e", content);
    f("date", date)("messageId", messageId)("Avatar", Avatar());
}
void UserEventData::Fields(FieldList& f) { f("a", secondUserName)("b", type); }
void TeamMessage::Fields(FieldList& f)
{
    f("MessageId", MessageId)("Code", Code)("Content", Content);
    f("CreateTime", CreateTime)("SenderId", SenderId)("Username", Username);
}
void TeamMessageList::Fields(FieldList& f)
{
    f("messages", messages)("existMoreMessages", existMoreMessages)("realMessageCount", realMessageCount);
}
