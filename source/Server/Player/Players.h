#pragma once
#include "Framework/Users/UserHeader.h"
#include "Server/Calls/Call.h"

// The table of players, and a player as others see them.
namespace Server::Players
{
PlayerId Create(Call& call, const std::string& location);  // with a user name and the wallet of a beginner

// These refuse when there is no such player.
PlayerId WithId(Call& call, std::string_view id);
PlayerId WithUsername(Call& call, std::string_view username);

std::string UsernameOf(Call& call, PlayerId player);
std::string ShownNameOf(Call& call, PlayerId player);  // the display name, else the user name
int32_t LevelOf(Call& call, PlayerId player);          // levels won
UserHeader HeaderOf(Call& call, PlayerId player);
UserProfile ProfileOf(Call& call, PlayerId player);
}  // namespace Server::Players
