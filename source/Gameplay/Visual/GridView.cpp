#include "Gameplay/Visual/GridView.h"
#include "Board/Changes/ChangeTreeUtils.h"
#include "Board/Pieces/BoardAssets.h"
#include "Engine/Base/Log.h"
#include "Framework/Utility/CrashTrack.h"
#include "Gameplay/Visual/AnimationHandler.h"
#include "Gameplay/Visual/Changes/FillAnimation.h"

using namespace Core;

GridViewServices::GridViewServices(Scope& level)
    : LevelData(level.Get<Core::LevelData>()), GridController(level.Get<Core::GridController>()),
      LogicRandom(level.Get<Core::LogicRandom>()), LockedPiecesInput(level.Get<Core::LockedPiecesInput>()),
      ItemsDataCollection(*level.Get<BoardAssets>().Pieces), InstanceNumbers(level.Get<Core::InstanceNumbers>()),
      ItemsCollection(level.Get<::ItemsCollection>()), PieceFactory(level.Get<CustomPieceFactory>()),
      Random(level.Get<Core::AnimRandom>()), CurrentLevel(level.Get<::CurrentLevel>()),
      BeforeMove(level.Get<Topic<BeforeMovePlay>>()), AfterMove(level.Get<Topic<AfterMovePlay>>()),
      NeedTargetSet(level.Get<Topic<Core::NeedTargetSet>>()), OnReplay(level.Get<Topic<OnReplayClicked>>()),
      DoneLoadGame(level.Find<Topic<::DoneLoadGame>>()), DoneLoadGameAnim(level.Find<Topic<::DoneLoadGameAnim>>()),
      AppQuitting(level.Find<Topic<::AppQuitting>>()), Progression(level.Find<IViewProgressionData>()),
      SoundManager(level.Find<IIngameSoundManager>()), LoadingPanel(level.Find<ILoadingPanel>()),
      Analytics(level.Find<AnalyticsManager>()), HistoryPlayer(level.Find<IHistoryPlayer>()),
      States(level.Find<StateManager>())
{}

void GridView::Created()
{
    _animationHandlers = Owner().In().All<AnimationHandler>();
    _fillHandler = Owner().In().Find<FillAnimation>();
    if (_services->AppQuitting) _services->AppQuitting->Subscribe(Life(), [this](const AppQuitting&) { Quit(); });
}

void GridView::Fields(FieldList& f)
{
    f.FIELDS(_cellSize, _maxTimePerDepth, _gridLockThreshold, _enforceMaxAnimationTime, _detectAnimationStall,
        _checkForAnimationErrors, _enablePool);
}

// ---- the player's moves ----

bool GridView::Swap(Vector2Int from, Vector2Int to)
{
    if (_services->SoundManager) _services->SoundManager->SetState(GameState::PlayTime);
    _pendingInputs.push_back({from, to, {}});
    return true;
}

bool GridView::Click(Vector2Int point) { return Swap(point, point); }

bool GridView::PowerUp(PowerUpType powerUpType)
{
    if (_services->SoundManager) _services->SoundManager->SetState(GameState::PlayTime);
    Log::Info("Powerup: {0}", powerUpType);
    _selectedPowerup = powerUpType;
    if (powerUpType != PowerUpType::Shuffle) return true;
    Click({-1, -1});
    _pendingInputs.back().Powerup = powerUpType;
    return true;
}

void GridView::Update()
{
    if (!_pendingInputs.empty() && !_isGameEnded && CountDown(_pendingInputs.front()))
    {
        PendingInput input = _pendingInputs.front();
        _pendingInputs.pop_front();
        Handle(input);
    }
    else if (_fillHandler) _fillHandler->ProcessPendingChanges(*this);
}

bool GridView::CountDown(PendingInput& input)
{
    input.TimeDelay = std::max(0.0, input.TimeDelay - Owner().Loop().Delta());
    IHistoryPlayer* history = _services->HistoryPlayer;
    if (history && history->ExpectedPlayingTreeExists())
    {
        const ::CurrentLevel& level = _services->CurrentLevel;
        if (!history->IsEquivalentToExpectedPlayingTree(_lastTree.empty() ? nullptr : _lastTree.back().get()))
        {
            if (input.TimeDelay <= 0) input.TimeDelay = 10;
        }
        else if (_boostersCreated || (level.Boosters.empty() && level.SeabirdBoosters.empty()))
        {
            input.TimeDelay = 0;
            history->ApplyChangeToExpectedTree();
        }
    }
    return input.TimeDelay <= 0;
}

static void Note(const std::string& move)
{
    Log::Info("{0}", move);
    CrashTrack::SetMethod(move);
}

void GridView::Handle(PendingInput input)
{
    ++_debugMoveNum;
    GridResult result;
    if (input.IsClick())
    {
        // A shuffle's input carries its own power-up, and leaves selected any power-up that was chosen after it.
        if (!input.Powerup) input.Powerup = std::exchange(_selectedPowerup, {});
        else if (_selectedPowerup == input.Powerup) _selectedPowerup.reset();
        Note(Format("Move {0}, Click {1}, Powerup: {2}", _debugMoveNum, input.From.ToString(),
            input.Powerup ? NameOf(*input.Powerup) : std::string()));
        result = _services->GridController.Click(input.From, input.Powerup, _lastTree);
    }
    else
    {
        Note(Format("Move {0}, Swap {1}->{2}", _debugMoveNum, input.From.ToString(), input.To.ToString()));
        result = _services->GridController.Swap(input.From, input.To, _lastTree);
    }
    if (_services->HistoryPlayer && result.FinalGrid &&
        !_services->HistoryPlayer->MatchesExpectedFinalGrid(*result.FinalGrid))
        Log::Error("Different result returned from logic than what is recorded in history");
    Show(std::move(result), true).Forget();
}

// ---- playing ----

Task<> GridView::Show(GridResult result, bool userInput)
{
    if (!result.Root)
    {
        Log::Info("Null tree received. Nothing to show");
        co_return;
    }
    auto shown = std::make_shared<const GridResult>(std::move(result));
    const std::shared_ptr<Change> tree = shown->Root;
    const int start = _start;
    Enter(*shown);
    if (userInput) Tell(_services->BeforeMove, {shown});

    CancelSource over(Life());
    LimitTime(tree, over.Token()).Forget();
    Ending ending = co_await PlayTree(tree);
    co_await WaitForEnd(tree, shown->RemainingMoves, ending.IsStalled);
    over.Cancel();

    bool isCurrent = start == _start;  // else the level has begun anew, and this belongs to nothing
    if (isCurrent && !Leave(*shown)) ending.HasFault = true;
    tree->Dispose();
    if (!isCurrent) co_return;
    if (ending.HasFault) Tell(AnimationFault);
    if (userInput) Tell(_services->AfterMove, {shown});
    _services->LockedPiecesInput.Clear();
}

// No wait may come between the model's answer and this: the model has taken back what the last tree had not begun.
void GridView::Enter(const GridResult& result)
{
    const std::shared_ptr<Change>& tree = result.Root;
    (void)tree->CancellationToken();  // from now on it can be cancelled
    if (result.UpdateLastTree)
    {
        ClearFill();
        std::shared_ptr<Change> previous = _lastTree.empty() ? nullptr : _lastTree.back();
        _lastTree.push_back(tree);
        auto& all = _playingTreeSubChanges[tree.get()];
        tree->ForAllSubChanges([&](Change& change) { all.push_back(&change); });
        if (previous) previous->CancelTree();
        if (_services->HistoryPlayer) _services->HistoryPlayer->ModifyTreeToMatchHistoryTree(*tree);
    }
    _result = result;
    if (result.IsGameEnded) _isGameEnded = true;
    Moving = true;
    SetAnimationChanged();
}

Task<GridView::Ending> GridView::PlayTree(std::shared_ptr<Change> tree)
{
    Ending ending;
    AnimationHandler* handler = AnimationHandler::GetHandler(_animationHandlers, tree->Type);
    if (!handler) Log::Error("Failed to find handler for change: {0}", tree->Name());
    if (_animationHandlers.empty()) co_return ending;
    if (!handler) (void)tree->MarkPlaying();  // nothing to see; what follows from it is shown all the same
    Task<> playing =
        handler ? handler->Play(*this, tree) : _animationHandlers.front()->PlayInParallel(*this, tree->SubChanges());
    while (playing.IsPending())
    {
        co_await NextFrame(Life());
        if (!_detectAnimationStall || !IsStalled() || !playing.IsPending()) continue;
        ReportStall(*tree);
        ForceCancelAllAnimations();
        ending.IsStalled = true;
        co_return ending;
    }
    try
    {
        co_await playing;
    }
    catch (const Cancelled&)
    {
        ending.HasFault = !_lastTree.empty() && _lastTree.back() == tree && !_isForceCancelled;
    }
    catch (...)
    {
        Log::Exception(std::current_exception(), "playing " + tree->Name());
        ending.HasFault = true;
    }
    co_return ending;
}

// What follows a win plays one after another, although it all lies side by side.
static int CountSteps(const Change& tree)
{
    if (tree.Type != ChangeType::GameWin) return ChangeTreeUtils::GetDepth(tree);
    int steps = 1;
    for (const Change* change : tree.SubChanges()) steps += ChangeTreeUtils::GetDepth(*change);
    return steps;
}

Task<> GridView::LimitTime(std::shared_ptr<Change> tree, CancelToken over)
{
    double scale = Owner().Loop().TimeScale();
    if (!_enforceMaxAnimationTime || scale <= 0) co_return;
    co_await Delay(_maxTimePerDepth * CountSteps(*tree) / 1000.0 / scale, over);
    Log::Error("{0} took too long and was cancelled", tree->Name());
    tree->ForceCancelTree();
}

Task<> GridView::WaitForEnd(std::shared_ptr<Change> tree, int remainingMoves, bool isStalled)
{
    auto isGivenUp = [&] { return remainingMoves == 0 && tree->IsTreeCancelled(); };
    auto isLastOfSeveral = [&] { return _lastTree.size() >= 2 && _lastTree.back() == tree; };
    while (isLastOfSeveral() && !isGivenUp() && !(_enforceMaxAnimationTime && IsStalled())) co_await NextFrame(Life());
    while (!tree->IsCompletedRecursive() && !isGivenUp())
    {
        if (_detectAnimationStall && IsStalled())
        {
            if (!isStalled) ReportStall(*tree);
            break;
        }
        co_await NextFrame(Life());
    }
}

bool GridView::Leave(const GridResult& result)
{
    const std::shared_ptr<Change>& tree = result.Root;
    auto place = std::find(_lastTree.begin(), _lastTree.end(), tree);
    if (place == _lastTree.end()) return true;  // a newer one has closed the board for both
    if (tree != _lastTree.back())
    {
        _lastTree.erase(place);
        _playingTreeSubChanges.erase(tree.get());
        return true;
    }

    // The last of several overlapping moves: now the board must look like the model's.
    if (_lastTree.size() >= 2 && !IsStalled() && !(result.RemainingMoves == 0 && tree->IsTreeCancelled()))
        Log::Error("Shouldn't be here. Program needs to wait for all previous animations to finish before proceeding "
                   "with last animation.");
    bool isForced = std::exchange(_isForceCancelled, false), isRight = true;
    if (isForced || (_checkForAnimationErrors && !CheckForAnimationError(result)))
    {
        ++_rebuilds;
        for (const auto& playing : _lastTree) playing->ForceCancelTree();  // nobody goes on with the old views
        // After a skipped celebration its last board is shown already: what was cut short brings back nothing.
        ResolveAnimationError(_lastBoard ? *_lastBoard : *result.FinalGrid);
        if (!_lastBoard) ForceSetLevelTargets(*result.RemainingGoals);
        isRight = isForced;
    }
    _lastTree.clear();
    _playingTreeSubChanges.clear();
    ClearFill();
    Moving = false;
    return isRight;
}

bool GridView::IsStalled() const { return Owner().Loop().Time() - _lastChangeTime > _gridLockThreshold; }

void GridView::SetAnimationChanged(double duration)
{
    if (duration > 3) Log::Error("Invalid Duration");
    _lastChangeTime = std::max(_lastChangeTime, Owner().Loop().Time() + duration);
}

void GridView::ReportStall(const Change& tree)
{
    const Change* incomplete = nullptr;
    tree.IsCompletedRecursive(&incomplete);
    Log::Error("Nothing has moved for {0} s, but {1} has not ended: {2}", _gridLockThreshold, tree.Name(),
        incomplete ? incomplete->Name() + " " + incomplete->ToString() + " is " + NameOf(incomplete->Status)
                   : std::string("its animation still runs"));
    if (IViewProgressionData* progression = _services->Progression)
    {
        const Core::LevelData& level = _services->LevelData;
        progression->SendHistory(
            _services->LogicRandom.Seed, level.Name, level.UniqueId(), level.Revision(), _debugMoveNum);
    }
}

void GridView::ForceCancelAllAnimations()
{
    _isForceCancelled = !_lastTree.empty();
    for (const auto& tree : Trees(_lastTree)) tree->ForceCancelTree();
}

struct GridView::PendingShuffle
{
    Trees Before;  // the moves up to its own
    std::unordered_set<int> Pieces;
};

std::shared_ptr<const void> GridView::AnnounceShuffle(const Change& shuffle, std::span<const PiecePointer> pieces)
{
    auto pending = std::make_shared<PendingShuffle>();
    auto own = std::ranges::find(_lastTree, &shuffle.GetRoot(), &std::shared_ptr<Change>::get);
    pending->Before.assign(_lastTree.begin(), own == _lastTree.end() ? own : own + 1);
    for (const PiecePointer& piece : pieces) pending->Pieces.insert(piece.Id.Value);
    std::erase_if(_pendingShuffles, [](const auto& other) { return other.expired(); });
    _pendingShuffles.push_back(pending);
    return pending;
}

bool GridView::IsShuffledBefore(const Change& change, PieceInstanceId piece) const
{
    return std::ranges::any_of(_pendingShuffles, [&](const auto& one) {
        std::shared_ptr<const PendingShuffle> shuffle = one.lock();
        return shuffle && shuffle->Pieces.contains(piece.Value) &&
               std::ranges::find(shuffle->Before, &change.GetRoot(), &std::shared_ptr<Change>::get) ==
                   shuffle->Before.end();
    });
}

std::span<Change* const> GridView::PlayingTreeSubChanges(const Change& root) const
{
    auto found = _playingTreeSubChanges.find(&root);
    return found == _playingTreeSubChanges.end() ? std::span<Change* const>() : found->second;
}

void GridView::ClearFill(bool clearAll)
{
    if (_fillHandler) _fillHandler->ClearPreviousMoves(clearAll);
}

// ---- comparing with the board model ----

bool GridView::CheckForAnimationError(const GridResult& result) const
{
    const GridCells& expected = result.FinalGrid->Grid();
    std::string reason;
    for (const auto& cell : _grid)
    {
        const Cell& right = *expected.GetCell(cell->Coord);
        if (cell->IsCorrespondingTo(right, expected, reason)) continue;
        Log::Error("Failed to show tree. Check on cell ({0}, {1}) failed.\nExpected: {2}\nActual: {3} \nReason: {4}",
            cell->Coord.X, cell->Coord.Y, right.ToString(), cell->ToString(), reason);
        return false;
    }
    return result.Root->IsCompletedRecursive();
}

// Makes every view anew.
void GridView::ResolveAnimationError(const GridSnapshot& grid)
{
    ReleaseAll();
    EmptyCells();
    AlreadyForceDestroyed.clear();

    const GridCells& cells = grid.Grid();
    for (const Cell& cell : cells.GetCells())
        for (PieceLayer layer : {PieceLayer::ParentTop, PieceLayer::ParentMiddle, PieceLayer::ParentBottom})
            if (const PieceData* piece = cell.GetPiece(layer)) CreateFrom(*piece, layer);
    for (const Cell& cell : cells.GetCells())
    {
        if (cell.IsNull()) continue;  // a dropper's piece is not seen
        for (PieceLayer layer : {PieceLayer::Forground, PieceLayer::Middleground, PieceLayer::Background})
            if (const PieceData* piece = cell.GetPiece(layer); piece && CellView::IsShown(*piece, cells))
                CreateFrom(*piece, layer);
        for (const PieceData* piece : cell.Sky()) CreateFrom(*piece, PieceLayer::Sky);
    }
}

// What lies where a part of a larger piece has gone does not belong to that: only the piece itself knows its owner.
void GridView::CreateFrom(const PieceData& piece, PieceLayer layer)
{
    PieceViewHandle view = CreatePiece(piece.Id, piece.Coord, piece.UniqueId, layer, piece.Id == PieceId::FakeChild,
        piece.HasRoot() ? std::optional(piece.RootPiece) : std::nullopt);
    view->SetDataFrom(piece);
}
