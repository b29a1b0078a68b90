#include "App/Tour/Finger.h"
#include "App/Tour/TourSteps.h"
#include "Engine/Base/CommandLine.h"
#include "Engine/Physics/Body.h"
#include "MiniGames/Flappy/FlappyManager.h"
#include "MiniGames/Flappy/FlappyMover.h"
#include "MiniGames/Flappy/FlappyPlayer.h"

namespace
{
// Whether the bird is about to sink below the lowest coins of the gap that it has to pass next.
bool ShouldFlap(const FlappyManager& game)
{
    constexpr float Cleared = 1.4f, LookAhead = 0.04f;  // units behind the bird; seconds
    const SceneObject& bird = game.Owner().FindInChildren<FlappyPlayer>()->Owner();
    Vector2 gap{1000, -2};
    for (const FlappyMover* mover : game.Owner().AllInChildren<FlappyMover>())
    {
        if (!mover->IsActive() || mover->Type != FlappyObjectType::Obstacle) continue;
        const Vector2 place = mover->CoinPos->Position();
        if (place.X > bird.Position().X - Cleared && place.X < gap.X) gap = place;
    }
    return bird.Position().Y + bird.Get<Body>().Velocity.Y * LookAhead < gap.Y;
}

void FlyStep(Tour& tour, Words words)
{
    const double metres = CommandLine::Number(words[0]);
    const Ref<FlappyManager> game = tour.Get<SceneTree>().First<FlappyManager>();
    Finger finger(tour);
    while (game->Metres() < metres)
    {
        if (!game->IsAlive() || game->Memory()->Loop().TimeScale == 0)
            throw std::runtime_error(Format("the flight stands still at {0} metres", game->Metres()));
        if (ShouldFlap(*game)) finger.Tap(finger.PixelOf("50%,80%"));
        else tour.Step();
    }
}
}  // namespace

std::span<const TourStep> FlightSteps()
{
    static constexpr TourStep Steps[] = {{"fly METRES", FlyStep}};
    return Steps;
}
