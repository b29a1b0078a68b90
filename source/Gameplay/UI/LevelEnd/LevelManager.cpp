#include "Gameplay/UI/LevelEnd/LevelManager.h"
#include "Gameplay/UI/Goals/GoalCounter.h"
#include "Gameplay/UI/InGameMenu.h"
#include "Gameplay/UI/Tutorial/PowerUpTutorialManager.h"
#include "Gameplay/UI/Tutorial/TutorialManager.h"
#include "Gameplay/Visual/GridView.h"

LevelManager::LevelManager()
{
    _moveEnded->Subscribe(Life(), [this](const Core::AfterMovePlay& move) { OnMoveFinished(move); });
    _services->LevelLoaded.Subscribe(Life(), [this](const DoneLoadGame&) {
        _services->Level.StartTime = float(_loop->Time());
        ShowLevelTargets().Forget();
    });
}

Task<> LevelManager::ShowLevelTargets()
{
    // A lesson that opens the level has the screen to itself.
    if (_tutorial->FindTutorial(0) || _powerUpTutorial->TaughtPowerUp()) co_return;
    // What the player has brought along arrives in full view.
    co_await WaitWhile([this] { return !_board->Inited() || _board->BoostersTakeShape(); }, Life());
    if (_board->DebugMoveNum() > 0) co_return;  // a quick player needs no telling
    Ref<LevelTargetPopUp> notice = co_await _goalsNotices->Create();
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
    const auto curtainsCount = [this] {
        return std::ranges::any_of(_board->Owner().AllInChildren<GoalCounter>(), &GoalCounter::IsCounting);
    };
    co_await WaitWhile(
        [&, end = _loop->Time() + Longest] {
            return _loop->Time() < end && (_board->BoostersTakeShape() || _menu->IsCounting() || curtainsCount());
        },
        Life());
}

Task<> LevelManager::ExecuteOutOfMoveTasks()
{
    _services->Results.HasResult = true;
    _services->Results.Win = false;
    _services->Results.Results.clear();
    TouchBlock untilOffered(&_services->Loading);
    co_await WaitForLastPieces();
    Ref<OutOfMovePopUp> notice = co_await _movesNotices->Create();
    co_await notice->Play();
    co_await _outOfMoveDialogs->Create();
}
