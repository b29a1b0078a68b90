#pragma once
#include "Board/Simulation/SimulatedGame.h"

namespace Core
{
// Somebody to play levels by the thousand. Equal seeds play equal games.
class Player
{
public:
    enum class Style : uint8_t {
        Random,  // anything a finger could do, sensible or not
        Hint,    // the moves that hints offer, mostly those that help
        Hasty,   // the same, but sees only three of them at a time
    };
    Player(Style style, const BoardAssets& assets, int seed) : _style(style), _assets(assets), _random(seed) {}

    Command Next(LevelModel& board);

private:
    struct Choice
    {
        Command What;
        double Score;
    };
    Command RandomCommand(const LevelModel& board);
    void ScoreChoices(LevelModel& board);
    void OverlookMost();
    double ScoreOf(const HintCoordinate& hint, LevelModel& board) const;
    double GoalScoreAt(Vector2Int at, LevelModel& board) const;

    Style _style;
    const BoardAssets& _assets;
    Random _random;
    std::vector<HintCoordinate> _hints;
    std::vector<Choice> _choices;
};

struct GameRecord
{
    bool IsWon = false;
    bool IsStuck = false;  // it would have gone on for ever
    int MovesUsed = 0, Swaps = 0, Commands = 0, Faults = 0;
};

using WatchGame = std::function<void(const Command&, const GridResult&, bool moved)>;

// Plays to the end, the boosters that are left after a win included.
GameRecord PlayToEnd(
    SimulatedGame& game, Player::Style style, const BoardAssets& assets, int seed, const WatchGame& watch = {});
GameRecord PlayLevel(
    const LevelData& level, const BoardAssets& assets, int seed, Player::Style style, const WatchGame& watch = {});
}  // namespace Core
