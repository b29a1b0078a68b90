#include "Framework/Notification/NotificationDTO.h"

void NotificationDTO::Fields(FieldList& f)
{
    f("ReceiverId", ReceiverId)("SenderId", SenderId)("Code", Code);
    f("Subject", Subject)("Content", Content, EmptyAsNull)("Persistent", Persistent);
}
