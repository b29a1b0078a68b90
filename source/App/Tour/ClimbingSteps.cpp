#include "App/Tour/Finger.h"
#include "App/Tour/TourSteps.h"
#include "Engine/Base/CommandLine.h"
#include "Engine/Scene/SceneTree.h"
#include "MiniGames/JumpUp/JumpUpManager.h"
#include "MiniGames/JumpUp/JumpUpPlayer.h"
#include "MiniGames/JumpUpDirection/JumpUpDirectionManager.h"

namespace
{
template <class Main> Main& ClimbingGame(Tour& tour)
{
    Main* game = tour.Get<SceneTree>().First<Main>();
    if (!game) throw std::runtime_error("that game is not being played");
    return *game;
}

// In both games the score is the row, as long as nothing has gone wrong.
void JumpToStep(Tour& tour, Words words)
{
    const auto& game = ClimbingGame<JumpUpManager>(tour);
    const auto& cat = *game.Owner().FindInChildren<JumpUpPlayer>();
    Finger finger(tour);
    while (game.Record < CommandLine::Number(words[0]))
    {
        const int row = game.Record;
        finger.Press(game.IsTrap(row + 1) ? "DoubleJump" : "Jump");
        tour.Await([&] { return game.Record > row && cat.Grounded ? "" : "the cat has not landed"; });
    }
}

void HopToStep(Tour& tour, Words words)
{
    const auto& game = ClimbingGame<JumpUpDirectionManager>(tour);
    Finger finger(tour);
    for (auto row = size_t(game.Record); double(row) < CommandLine::Number(words[0]); ++row)
    {
        finger.Press(game.Rows().at(row + 1).From < game.Rows()[row].From ? "HopLeft" : "HopRight");
        tour.Pass(0.4);
    }
}
}  // namespace

std::span<const TourStep> ClimbingSteps()
{
    static constexpr TourStep Steps[] = {{"jump-to ROW", JumpToStep}, {"hop-to ROW", HopToStep}};
    return Steps;
}
