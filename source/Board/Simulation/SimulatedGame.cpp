/*
 * Runs a level's model directly, translating each command into a call on its controller and
 * handing back the result. The constructor generates the board, so a game is ready for commands at
 * once. The object also serves as the model's progression data.
 */
#include "Board/Simulation/SimulatedGame.h"

namespace Core
{
SimulatedGame::SimulatedGame(const LevelData& level, const BoardAssets& assets, int seed)
    : _assets(assets), Model(level, assets, seed, _seeded, _numbers, *this)
{
    Model.Controller.GenerateGrid();
    // Subscribed after generation, so only later faults count. The handler keeps this pointer, so
    // the game must stay at its address.
    Model.Controller.LogicFault.Subscribe({}, [this](const HistoryStep&) { ++Faults; });
}

GridResult SimulatedGame::Do(const Command& command)
{
    GridController& board = Model.Controller;
    GridResult result;
    switch (command.What)
    {
    case Command::Kind::Swap: result = board.Swap(command.From, command.To, {}); break;
    case Command::Kind::Tap: result = board.Click(command.From, {}, {}); break;
    case Command::Kind::Power: result = board.Click(command.From, command.PowerUp, {}); break;
    case Command::Kind::Moves:
    {
        const auto& steps = _assets.ExtraMoves->Steps;
        // The step advances with each request, and the last offer repeats: three steps give 0, 1,
        // 2, 2 and so on.
        const ExtraMovesData& offer = steps.at(std::min(size_t(board.ExtraMoveStep++), steps.size() - 1));
        result = board.AddExtraMove(offer, 1, 0);
        break;
    }
    case Command::Kind::Consume: result = board.ConsumeOneRemainingMove(); break;
    case Command::Kind::End: result = board.LaunchRemainingBoosters(); break;
    }
    Model.InputLocks.Clear();  // as the view does when a tree has been played
    return result;
}

// Has the same form as an answer from Do, so the board before the first command can be handled
// alike.
GridResult SimulatedGame::Result()
{
    return {.Root = nullptr,
        .FinalGrid = Model.Grid.Clone(),
        .RemainingMoves = Model.Controller.GetRemainingMoves(),
        .RemainingGoals = std::make_shared<std::vector<LevelGoalData>>(Model.Goals.GetGoals()),
        .IsGameEnded = IsEnded(),
        .IsWin = IsWon()};
}
}  // namespace Core
