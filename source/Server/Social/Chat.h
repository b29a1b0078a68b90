#pragma once
#include "Framework/Network/Protocol.h"
#include "Server/Calls/Call.h"

// A team's channel, which has the team's id and is for its members only.
namespace Server::Chat
{
TeamId ChannelOfCaller(Call& call, std::string_view channelId);  // refuses any other

std::string Write(Call& call, TeamId team, const std::string& content);  // the id of the new message
void Update(Call& call, TeamId team, std::string_view messageId, const std::string& content);
void Remove(Call& call, TeamId team, std::string_view messageId);
ChannelMessageList History(Call& call, TeamId team, int64_t limit, bool isForward, std::string_view cursor);

void Announce(Call& call, TeamId team, GroupMessageType event, PlayerId concerned);
}  // namespace Server::Chat
