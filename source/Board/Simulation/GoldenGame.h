#pragma once
#include "Board/Simulation/SimulatedGame.h"

class Assets;

namespace Core
{
// Everything that a request changed, as one line of JSON: the tree, the board, the generator's state, moves and goals.
std::string JsonLine(SimulatedGame& game, const GridResult& result, bool moved);

// A recorded game and what came of it. Whatever makes the engine faster must leave these as they are.
struct GoldenGame
{
    std::string Level;  // its address
    int Seed = 0;
    std::vector<Command> Commands;
    uint64_t Hash = 0;  // of all its lines

    static std::vector<GoldenGame> Read(const std::string& file);
    uint64_t Play(Assets& source, const BoardAssets& assets) const;
};

// After a change of rules or levels that is meant to change games.
void RecordGoldenGames(const std::string& file, Assets& source, const BoardAssets& assets);
}  // namespace Core
