#pragma once
#include "Board/Simulation/Player.h"
#include "Engine/Tasks/Loop.h"
#include <chrono>

class GridView;
class Scope;
struct CurrentLevel;

// How a level is opened without the menu.
struct LevelLaunch
{
    int Level = 1;   // as the player counts
    int WarmUp = 0;  // from 1; 0: they are all done
    int Seed = 1;
    bool PlaysItself = false;
    bool PlaysAgain = false;  // once more after a loss
    bool Hurries = false;     // never waits for the board to rest
};

// Plays levels as a player would, by touches, and prints a line for each:
// level=3 seed=1 result=won moves=12 frames=2210 seconds=1.4 rebuilds=0
class AutoPlay : public Object
{
public:
    AutoPlay(Scope& project, LevelLaunch launch);

    Task<> Run();
    bool IsOver() const { return _isOver; }

private:
    Task<> Open();
    void BringNewPlayerTo(const CurrentLevel& level) const;
    Task<> PlayLevel();
    Task<bool> Do(Core::Command move);  // whether the board has heard of it
    Task<> Touch(Vector2Int from, Vector2Int to);
    GridView& Board() const;
    void Report(const GridView& board, int moves);

    Scope& _project;
    LevelLaunch _launch;
    std::chrono::steady_clock::time_point _begun;
    uint64_t _firstFrame = 0;
    bool _isWon = false, _isOver = false;
};
