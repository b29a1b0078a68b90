#pragma once
#include "Server/Competition/Heat.h"

// The tournament between teams. Each team has a heat of its own; the heats of one division meet.
namespace Server::TeamBattle
{
std::string Get(Call& call);
std::string Claim(Call& call);

struct TeamStanding
{
    Heat Members;
    int32_t Score = 0;
};
std::vector<TeamStanding> Standings(Call& call, const Heat& heat);  // of its division, the best first

Heat HeatOf(Call& call, TeamId team, Period time);
void Score(Call& call, TeamId team, int32_t stars);
void AddMarks(Call& call, Metadata& profile);
}  // namespace Server::TeamBattle
