#pragma once
#include "Server/Competition/Heat.h"

// The tournament inside a team: the members' stars fill three chests for all, and the best of them win more.
namespace Server::TeamChest
{
std::string Get(Call& call);
std::string OpenChest(Call& call);
std::string Claim(Call& call);

Heat HeatOf(Call& call, TeamId team, Period time);
void Score(Call& call, TeamId team, int32_t stars);
void AddMarks(Call& call, Metadata& profile);
}  // namespace Server::TeamChest
