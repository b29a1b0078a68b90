#include "App/Tour/Finger.h"
#include "App/Tour/TourSteps.h"
#include "Engine/Base/CommandLine.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/SceneTree.h"
#include "MiniGames/Bakery/BakeryManager.h"
#include "MiniGames/Bakery/Bread.h"
#include "MiniGames/Bakery/Customer.h"
#include "MiniGames/Bakery/Kneader.h"
#include "MiniGames/Bakery/Oven.h"
#include "MiniGames/Feeder/FeederManager.h"

namespace
{
template <class Main> Main& RunningKitchenGame(Tour& tour)
{
    tour.Await([&] { return tour.Get<SceneTree>().First<Main>() ? "" : "that game is not being played"; });
    return *tour.Get<SceneTree>().First<Main>();
}

void FeedStep(Tour& tour, Words words)
{
    auto& game = RunningKitchenGame<FeederManager>(tour);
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
    const auto& game = RunningKitchenGame<BakeryManager>(tour);
    const auto& loop = tour.Get<FrameLoop>();
    const double end = loop.Time() + CommandLine::Number(words[0]);
    while (loop.Time() < end && !game.HasEnded() && tour.Look().Find("SoldOut").empty())
    {
        MakeBakersMove(tour, game);
        tour.Pass(Thinking);
    }
}
}  // namespace

std::span<const TourStep> KitchenSteps()
{
    static constexpr TourStep Steps[] = {
        {"feed right|wrong|all", FeedStep},
        {"bake SECONDS", BakeStep},
    };
    return Steps;
}
