#pragma once
#include "Framework/Network/Protocol.h"
#include "Server/Calls/Call.h"

namespace Server::Notifications
{
// From the caller. A persistent one is also kept until its receiver deletes it.
void Send(Call& call, PlayerId receiver, ServerNotification notification);

std::string Relay(Call& call);
NotificationList List(Call& call, int64_t limit, std::string_view cursor);
void Delete(Call& call, const std::vector<std::string>& ids);
}  // namespace Server::Notifications
