#include "App/FollowLessons.h"
#include "Common/Scenes/ILoadingPanel.h"
#include "Engine/Draw/Screen.h"
#include "Gameplay/UI/PowerUps/PowerUpPanel.h"
#include "Gameplay/UI/Tutorial/PowerUpTutorialManager.h"
#include "Gameplay/UI/Tutorial/TutorialManager.h"
#include "Gameplay/Visual/GridView.h"

namespace
{
struct Gesture
{
    Vector2 From, To;  // pixels
};

std::optional<Gesture> TapOnButtonOf(Component* widget)
{
    if (!widget) return {};
    for (Button* button : widget->Owner().AllInChildren<Button>())
        if (button->IsActive()) return Gesture{button->Owner().Position(), button->Owner().Position()};
    return {};
}

Gesture GestureOfHand(Scope& level, const Core::LevelTutorial& step)
{
    static constexpr Vector2Int Ways[]{{-1, 0}, {1, 0}, {0, -1}, {0, 1}, {0, 0}};  // in the order of the gestures
    auto pixelOf = [&](Vector2Int cell) {
        return level.Get<Screen>().Main()->ToScreen(
            level.Get<GridView>().GetWorldPosition(cell, Core::PieceLayer::Middleground));
    };
    const Vector2Int to = step.IsDrag() ? step.HandDestCell : step.HandInitCell + Ways[size_t(step.HandAnimType)];
    return {pixelOf(step.HandInitCell), pixelOf(to)};
}

// None when nothing is asked for yet.
std::optional<Gesture> AskedGesture(Scope& level)
{
    auto& tree = level.Get<SceneTree>();
    if (level.Get<ILoadingPanel>().IsRCBlocked()) return {};
    if (const Core::LevelTutorial* step = level.Get<TutorialManager>().ActiveTutorial(); step && step->ShowHand)
        return GestureOfHand(level, *step);
    if (auto gotIt = TapOnButtonOf(tree.First<TutorialMessage>())) return gotIt;
    if (auto* panel = tree.First<PowerUpPanel>()) return TapOnButtonOf(panel);

    const auto& lesson = level.Get<PowerUpTutorialManager>();
    if (!lesson.IsShowing() || !lesson.TaughtPowerUp()) return {};
    for (PowerUpItem* item : tree.Root().AllInChildren<PowerUpItem>())
        if (item->PowerUpType() == lesson.TaughtPowerUp()->PowerUpType) return TapOnButtonOf(item);
    return {};
}

bool IsTeaching(Scope& level)
{
    const auto& steps = level.Get<TutorialManager>();
    const auto& powerUps = level.Get<PowerUpTutorialManager>();
    return steps.IsTutorialActive() || steps.ReservedTutorial() || powerUps.IsPending() || powerUps.IsShowing() ||
           level.Get<ILoadingPanel>().IsRCBlocked();
}
}  // namespace

Task<> FollowLessons(Scope& level, CancelToken until)
{
    constexpr int MostLooks = 100;
    auto& pointer = level.Get<Pointer>();
    auto& board = level.Get<GridView>();
    auto isWaitedFor = [&] { return IsTeaching(level) || level.Get<SceneTree>().First<PowerUpPanel>(); };
    if (!IsTeaching(level)) co_return;

    for (int looks = 0; isWaitedFor() && !board.IsGameEnded(); ++looks)
    {
        if (looks == MostLooks) throw std::runtime_error("a lesson does not end");
        co_await Delay(0.5, until);
        const std::optional<Gesture> asked = AskedGesture(level);
        if (!asked) continue;

        pointer.Press(asked->From);
        co_await Frames(2, until);
        pointer.MoveTo(asked->To);
        co_await Frames(2, until);
        pointer.Release();
        co_await Frames(4, until);
        co_await WaitWhile([&] { return board.Moving; }, until);
    }
}
