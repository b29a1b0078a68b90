#include "Gameplay/UI/LevelEnd/LevelManager.h"
#include "Gameplay/UI/Goals/GoalCounter.h"
#include "Gameplay/UI/Goals/LevelTargetPopUp.h"
#include "Gameplay/UI/InGameMenu.h"
#include "Gameplay/UI/LevelEnd/OutOfMoveDialog.h"
#include "Gameplay/UI/LevelEnd/OutOfMovePopUp.h"
#include "Gameplay/UI/Tutorial/PowerUpTutorialManager.h"
#include "Gameplay/UI/Tutorial/TutorialManager.h"
#include "Gameplay/Visual/GridView.h"

LevelManager::LevelManager(Scope& level) : _level(level), _services(level.Get<HudServices>())
{
    level.Get<Topic<Core::AfterMovePlay>>().Subscribe(
        Life(), [this](const Core::AfterMovePlay& move) { OnMoveFinished(move); });
    _services.LevelLoaded.Subscribe(Life(), [this](const DoneLoadGame&) {
        _services.Level.StartTime = float(_level.Loop().Time());
        ShowLevelTargets().Forget();
    });
}

Task<> LevelManager::ShowLevelTargets()
{
    // A lesson that opens the level has the screen to itself.
    if (_level.Get<TutorialManager>().FindTutorial(0) || _level.Get<PowerUpTutorialManager>().TaughtPowerUp())
        co_return;
    const GridView& board = _level.Get<GridView>();
    // What the player has brought along arrives in full view.
    co_await WaitWhile([&] { return !board.Inited() || board.BoostersTakeShape(); }, Life());
    if (board.DebugMoveNum() > 0) co_return;  // a quick player needs no telling
    Ref<LevelTargetPopUp> notice = co_await _level.Get<LevelTargetPopUp::Factory>().Create();
    co_await notice->Play();
}

void LevelManager::OnMoveFinished(const Core::AfterMovePlay& move)
{
    if (!move.GridResult->IsGameEnded || move.GridResult->IsWin) return;
    Log::Info("Failed");
    ExecuteOutOfMoveTasks().Forget();
}

// The notice would lie over what the last move still brings: a booster, or pieces on their way to a goal or a curtain.
Task<> LevelManager::WaitForLastPieces()
{
    constexpr double Longest = 2;  // seconds
    const FrameLoop& loop = _level.Loop();
    const GridView& board = _level.Get<GridView>();
    const InGameMenu& menu = _level.Get<InGameMenu>();
    const auto curtainsCount = [&board] {
        return std::ranges::any_of(board.Owner().AllInChildren<GoalCounter>(), &GoalCounter::IsCounting);
    };
    co_await WaitWhile(
        [&, end = loop.Time() + Longest] {
            return loop.Time() < end && (board.BoostersTakeShape() || menu.IsCounting() || curtainsCount());
        },
        Life());
}

Task<> LevelManager::ExecuteOutOfMoveTasks()
{
    _services.Results.HasResult = true;
    _services.Results.Win = false;
    _services.Results.Results.clear();
    TouchBlock untilOffered(&_services.Loading);
    co_await WaitForLastPieces();
    Ref<OutOfMovePopUp> notice = co_await _level.Get<OutOfMovePopUp::Factory>().Create();
    co_await notice->Play();
    co_await _level.Get<OutOfMoveDialog::Factory>().Create();
}
