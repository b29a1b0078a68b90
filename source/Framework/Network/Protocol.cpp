#include "Framework/Network/Protocol.h"

void SignInRequest::Fields(FieldList& f) { f("Id", Id)("Create", Create)("Username", Username); }
void SignInAnswer::Fields(FieldList& f) { f("Token", Token); }
void RpcBody::Fields(FieldList& f) { f("payload", Payload, SkipNull); }

void ServerNotification::Fields(FieldList& f)
{
    f("Id", Id)("Code", Code)("Subject", Subject)("Content", Content)("SenderId", SenderId)("Persistent", Persistent);
}
void NotificationList::Fields(FieldList& f) { f("Notifications", Notifications)("CacheableCursor", CacheableCursor); }

void ServerGroup::Fields(FieldList& f)
{
    f("Id", Id)("Name", Name)("Description", Description)("AvatarUrl", AvatarUrl)("Open", Open);
    f("EdgeCount", EdgeCount)("MaxCount", MaxCount)("Metadata", Metadata);
}
void GroupList::Fields(FieldList& f) { f("Groups", Groups); }

void ChatChannel::Fields(FieldList& f) { f("Id", Id)("GroupId", GroupId); }
void ChannelMessageList::Fields(FieldList& f) { f("Messages", Messages)("NextCursor", NextCursor); }

void AccountUpdate::Fields(FieldList& f) { f("Timezone", Timezone); }
void SocialRequest::Fields(FieldList& f) { f("Token", Token)("ImportFriends", ImportFriends)("Reset", Reset); }

void SocketRequest::Fields(FieldList& f)
{
    f("Number", Number)("Action", Action)("ChannelId", ChannelId)("MessageId", MessageId)("Content", Content);
}
void SocketFrame::Fields(FieldList& f)
{
    f("Number", Number)("Error", Error, SkipNull)("Channel", Channel, SkipNull)("MessageId", MessageId, SkipNull);
    f("Message", Message, SkipNull)("Notification", Notification, SkipNull);
}
