#include "App/Tour/Finger.h"
#include "App/Tour/TourSteps.h"
#include "Engine/Base/CommandLine.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Physics/Body.h"
#include "Engine/Scene/SceneTree.h"
#include "MiniGames/Bakery/BakeryManager.h"
#include "MiniGames/Bakery/Bread.h"
#include "MiniGames/Bakery/Customer.h"
#include "MiniGames/Bakery/Kneader.h"
#include "MiniGames/Bakery/Oven.h"
#include "MiniGames/Feeder/FeederManager.h"
#include "MiniGames/Flappy/FlappyManager.h"
#include "MiniGames/Flappy/FlappyMover.h"
#include "MiniGames/Flappy/FlappyPlayer.h"
#include "MiniGames/JumpUp/JumpUpManager.h"
#include "MiniGames/JumpUp/JumpUpPlayer.h"
#include "MiniGames/JumpUpDirection/JumpUpDirectionManager.h"
#include "MiniGames/JumpUpDirection/JumpUpDirectionPlayer.h"

namespace
{
template <class Main> Main& RunningGame(Tour& tour)
{
    tour.Await([&] { return tour.Get<SceneTree>().First<Main>() ? "" : "that game is not being played"; });
    return *tour.Get<SceneTree>().First<Main>();
}

// ---- the bird ----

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
    const Ref<FlappyManager> game = RunningGame<FlappyManager>(tour);
    Finger finger(tour);
    while (game->Metres() < metres)
    {
        if (!game->IsAlive() || game->Memory()->Loop().TimeScale() == 0)
            throw std::runtime_error(Format("the flight stands still at {0} metres", game->Metres()));
        if (ShouldFlap(*game)) finger.Tap(finger.PixelOf("50%,80%"));
        else tour.Step();
    }
}

// ---- the cat and the rabbit ----

// In both games the score is the row, as long as nothing has gone wrong.
void JumpToStep(Tour& tour, Words words)
{
    const auto& game = RunningGame<JumpUpManager>(tour);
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
    const auto& game = RunningGame<JumpUpDirectionManager>(tour);
    const auto& rabbit = *game.Owner().FindInChildren<JumpUpDirectionPlayer>();
    Finger finger(tour);
    for (auto row = size_t(game.Record); double(row) < CommandLine::Number(words[0]); ++row)
    {
        finger.Press(game.Rows().at(row).Way < rabbit.CurrentPlace() ? "HopLeft" : "HopRight");
        tour.Pass(0.4);
    }
}

// ---- the kitchen ----

void FeedStep(Tour& tour, Words words)
{
    auto& game = RunningGame<FeederManager>(tour);
    const Vector2 screen = tour.Get<Screen>().Size();
    auto isWon = [&] { return game.Owner().Child("Logo") != nullptr; };
    do {
        tour.Await(
            [&] { return isWon() || game.WhoWantsCurrentFood() != HungryCharacterType::None ? "" : "no food comes"; });
        if (isWon()) return;
        const bool toLeft = (game.WhoWantsCurrentFood() == HungryCharacterType::Left) != (words[0] == "wrong");
        Finger(tour).Drag(screen / 2, screen * Vector2{toLeft ? 0.2f : 0.8f, 0.5f}, 0.15);
    } while (words[0] == "all");
}

template <class Part, class Test> Part* FirstInBakery(const BakeryManager& game, Test fits)
{
    for (Part* part : game.Owner().AllInChildren<Part>())
        if (part->IsActive() && fits(*part)) return part;
    return nullptr;
}

Customer* MostUrgentCustomer(const BakeryManager& game)
{
    auto waiting = game.Owner().AllInChildren<Customer>();
    std::erase_if(waiting, [](const Customer* customer) { return !customer->IsWaiting(); });
    return waiting.empty() ? nullptr : std::ranges::min(waiting, {}, &Customer::PatienceLeft);
}

void MakeBakersMove(Tour& tour, const BakeryManager& game)
{
    constexpr double DragTime = 0.6;
    auto at = [](const Component* part) { return Vector2{part->Owner().Position().X, part->Owner().Position().Y}; };
    auto bread = [&](BreadState state) {
        return FirstInBakery<Bread>(game, [=](const Bread& one) { return one.State() == state; });
    };
    auto oven = [&](OvenState state) {
        return FirstInBakery<Oven>(game, [=](const Oven& one) { return one.State() == state; });
    };
    const Bread *dough = bread(BreadState::Dough), *cooked = bread(BreadState::Cooked);
    const Oven *idle = oven(OvenState::Idle), *ready = oven(OvenState::Ready);
    const Customer* customer = MostUrgentCustomer(game);

    Finger finger(tour);
    if (cooked && customer) finger.Drag(at(cooked), at(customer), DragTime);
    else if (ready) finger.Tap(at(ready));
    else if (dough && idle && !cooked) finger.Drag(at(dough), at(idle), DragTime);
    else finger.Tap(at(game.Owner().FindInChildren<Kneader>()));
}

void BakeStep(Tour& tour, Words words)
{
    constexpr double Thinking = 0.45;  // seconds between two moves
    const auto& game = RunningGame<BakeryManager>(tour);
    const auto& loop = tour.Get<FrameLoop>();
    const double end = loop.Time() + CommandLine::Number(words[0]);
    while (loop.Time() < end && !game.HasEnded() && tour.Look().Find("SoldOut").empty())
    {
        MakeBakersMove(tour, game);
        tour.Pass(Thinking);
    }
}
}  // namespace

std::span<const TourStep> MiniGameSteps()
{
    static constexpr TourStep Steps[] = {
        {"fly METRES", FlyStep},
        {"jump-to ROW", JumpToStep},
        {"hop-to ROW", HopToStep},
        {"feed right|wrong|all", FeedStep},
        {"bake SECONDS", BakeStep},
    };
    return Steps;
}
