#pragma once
#include "Board/Pieces/BoardAssets.h"
#include "Board/Simulation/Command.h"

namespace Core
{
// A level played without a view: every request has been shown to its end before the next one comes.
// The level outlives the game.
class SimulatedGame : private IProgressionData
{
public:
    SimulatedGame(const LevelData& level, const BoardAssets& assets, int seed);

    GridResult Do(const Command& command);
    GridResult Result();  // as the board stands, with nothing to show
    bool IsEnded() const { return Model.Controller.IsGameEnded(); }
    bool IsWon() const { return IsEnded() && Model.Controller.IsWin(); }

private:
    // The model's dependencies are declared, and so constructed, before it.
    const BoardAssets& _assets;
    Topic<OnRandomSeedUpdated> _seeded;
    InstanceNumbers _numbers;

public:
    LevelModel Model;
    int Faults = 0;  // requests that failed and were taken back
};
}  // namespace Core
