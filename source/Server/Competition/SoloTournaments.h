#pragma once
#include "Server/Competition/Heat.h"

// The two tournaments that a player enters alone. An ended one is answered until its prize is claimed.
namespace Server::LevelTournament
{
std::string Get(Call& call);
std::string Claim(Call& call);

Heat Enter(Call& call, Period time);
void Score(Call& call, int32_t starCups);  // the first win enters
void AddMarks(Call& call, Metadata& profile);
}  // namespace Server::LevelTournament

namespace Server::RoyalLeague
{
std::string Get(Call& call);
std::string Claim(Call& call);

Heat Enter(Call& call, Period time);
void Score(Call& call, int32_t crowns);
void AddMarks(Call& call, Metadata& profile);
}  // namespace Server::RoyalLeague
