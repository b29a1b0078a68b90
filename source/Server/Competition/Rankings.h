#pragma once
#include "Framework/Tournament/Leaderboard.h"
#include "Server/Calls/Call.h"

// Players by level and crowns, teams by the sum of their members; of the world or of one location.
namespace Server::Rankings
{
std::string OfPlayers(Call& call);
std::string OfChosenPlayers(Call& call);
std::string OfTeams(Call& call);
std::string Create(Call& call);

TeamLeaderboardRecord TeamRow(Call& call, TeamId team, int32_t rank);
}  // namespace Server::Rankings
