#include "Board/Changes/Changes.h"
#include "Board/Grid/LockedPieces.h"
#include "Board/Level/LevelData.h"
#include "Engine/Base/EnumNames.h"
#include "Gameplay/Visual/GridView.h"

// The beginning and the end of a level.

using namespace Core;

void GridView::Started() { Begin().Forget(); }

Task<> GridView::Begin()
{
    if (_services->States) _services->States->SetGameState(GameStates::Level);
    InState starting(_services->States, GameStates::LevelStarting);
    _gridData = GenerateGridData();
    if (_services->Progression) _services->Progression->LevelName = _services->LevelData.Name;
    co_await StartLevel(false);
}

Task<> GridView::StartLevel(bool isReplay)
{
    if (_services->SoundManager) _services->SoundManager->SetState(GameState::Start);
    co_await GenerateGrid(_gridData, isReplay);
    _gridGenerated = true;
    if (_services->Analytics)
        _services->Analytics->SendLevelStart(
            _services->CurrentLevel.TypeName(), _services->CurrentLevel.AnalyticLevelId);

    co_await Frames(3, Life());
    if (_services->DoneLoadGame) Tell(*_services->DoneLoadGame);
    if (_services->LoadingPanel && _services->LoadingPanel->IsActive() && _services->DoneLoadGameAnim)
        co_await _services->DoneLoadGameAnim->Next(Life());

    if (!_services->LevelData.BoosterOnSecondMove)
    {
        TouchBlock untilPlaced(_services->LoadingPanel);
        co_await GenerateBoosters(_services->CurrentLevel.Boosters, _services->CurrentLevel.SeabirdBoosters);
        _boostersCreated = true;
    }
    co_await Frames(3, Life());
    _debugMoveNum = 0;
    _inited = true;
}

void GridView::Quit()
{
    if (!_services->Progression || !_gridData) return;
    const Core::GridController& game = _services->GridController;
    if (game.IsGameEnded() && game.IsWin()) return;  // the win sequence reports that
    _services->Progression->OnLevelEnded(
        LevelCompletionState::Left, GetRemainingMove(), _services->GridController.GetRemainingGoals());
}

Task<> GridView::Replay()
{
    InState replaying(_services->States, GameStates::LevelReplaying);
    ForceCancelAllAnimations();
    ++_start;
    _isForceCancelled = _inited = _gridGenerated = _isGameEnded = _isFinalBoostersLaunched = Moving = _isInitializing =
        false;
    _pendingInputs.clear();
    _lastTree.clear();
    _playingTreeSubChanges.clear();
    ClearFill(true);
    AlreadyForceDestroyed.clear();
    ReleaseAll();
    _lastBoard = {};
    _gridData = _services->GridController.GenerateGridReplay();
    _services->Random.ChangeLevel(_services->LogicRandom.Seed);
    Task<> starting = StartLevel(true);
    Tell(_services->OnReplay);
    co_await starting;
}

void GridView::ForceSetLevelTargets(std::span<const LevelGoalData> goals)
{
    for (const LevelGoalData& goal : goals) Tell(_services->NeedTargetSet, {goal.Id, goal.Count});
}

void GridView::GetExtraMoveBonus(const ExtraMovesData& data, int wonLevels, int lastLevelLostCount)
{
    _pendingInputs.clear();
    _isGameEnded = false;
    Show(_services->GridController.AddExtraMove(data, wonLevels, lastLevelLostCount), false).Forget();
}

Task<> GridView::GetBoosterAtStart(std::vector<PieceId> data, bool isSeabird)
{
    return Show(_services->GridController.AddBooster(data, isSeabird), false);
}

int GridView::PlayOutWin()
{
    GridController& model = _services->GridController;
    _services->LockedPiecesInput.Clear();
    while (model.GetRemainingMoves() > 0) _conversions.push_back(model.ConsumeOneRemainingMove());
    _finalLaunch = model.LaunchRemainingBoosters();
    const auto* launch = As<GameWinChange>(_finalLaunch.Root.get());
    if (!launch) throw std::logic_error("the end of a won level is no GameWinChange");
    return launch->CoinsCollected;
}

Task<> GridView::ConsumeRemainingMoves(bool skipBoosterGeneration)
{
    if (_conversions.empty()) return {};
    GridResult result = std::move(_conversions.front());
    _conversions.pop_front();
    return skipBoosterGeneration ? Task<>() : Show(std::move(result), true);
}

Task<> GridView::LaunchRemainingBoosters(bool skipBoosterGeneration)
{
    _isFinalBoostersLaunched = true;
    const GridResult result = std::exchange(_finalLaunch, {});
    if (!result.Root) co_return;
    if (!skipBoosterGeneration)
    {
        Task<> launches = Show(result, false);
        co_await WaitWhile([&] { return launches.IsPending() && !_isForceCancelled; }, Life());
    }
    _lastBoard = result.FinalGrid;
    ResolveAnimationError(*_lastBoard);
    ForceSetLevelTargets(*result.RemainingGoals);
}
