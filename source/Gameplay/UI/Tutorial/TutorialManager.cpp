#include "Gameplay/UI/Tutorial/TutorialManager.h"
#include "Common/ShellMessages.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Canvas.h"
#include "Gameplay/UI/InGameMenu.h"
#include "Gameplay/Visual/GridView.h"
#include <algorithm>

using Core::LevelTutorial;

TutorialManager::TutorialManager()
{
    const CancelToken until = _listening.Token();
    _board->Get<Topic<Core::BeforeMovePlay>>().Subscribe(until, [this](const auto& move) { OnMoved(move); });
    _board->Get<Topic<Core::AfterMovePlay>>().Subscribe(until, [this](const auto& move) { OnMoveFinished(move); });
    _board->Get<Topic<Core::UserQuit>>().Subscribe(until, [this](const auto&) { DisposeActiveTutorial(); });
    _board->Get<Topic<Core::OnReplayClicked>>().Subscribe(until, [this](const auto&) { OnReplay(); });
    _board->Get<Topic<MenuOpened>>().Subscribe(until, [this](const auto&) { Dispose(); });
    if (auto* loaded = _board->Find<Topic<Core::TutorialManagerLoaded>>()) loaded->Publish({*this});
}

void TutorialManager::Start() { Initialization().Forget(); }

void TutorialManager::Dispose()
{
    _listening.Cancel();
    DisposeActiveTutorial();
    ReleaseReservation();
}

// ---- which step, and when ----

Task<> TutorialManager::Initialization()
{
    co_await WaitUntil([this] { return _gridView->GridGenerated(); }, _listening.Token());
    _currentMove = _levelData->MoveCount() - _gridView->GetRemainingMove();
    Reserve(CurrentMove());

    co_await Frames(2, _listening.Token());
    co_await WaitWhile([this] { return !_gridView->Inited(); }, _listening.Token());
    _lastMove = _gridView->GetRemainingMove();
    _currentMove = _levelData->MoveCount() - _lastMove;  // a merge board takes eggs while it starts
    CheckTutorial();
}

void TutorialManager::OnReplay()
{
    _currentMove = 0;
    _lastMove = -1;
    DisposeActiveTutorial();
    Initialization().Forget();
}

void TutorialManager::OnMoved(const Core::BeforeMovePlay& move)
{
    if (!_activeTutorial) return;
    const bool usedMove = move.MoveCount() != _lastMove;
    if (!usedMove && _activeTutorial->IsForced && move.GridResult->Root->Type != Core::ChangeType::PowerUp) return;

    DisposeActiveTutorial();
    if (usedMove && !move.GridResult->IsGameEnded) Reserve(CurrentMove() + 1);
}

void TutorialManager::OnMoveFinished(const Core::AfterMovePlay& move)
{
    if (move.RemainingMove() == _lastMove) return;
    _lastMove = move.RemainingMove();
    _currentMove = _levelData->MoveCount() - _lastMove;

    // A quick player has moved on: the board no longer holds what the step speaks of.
    const bool isOvertaken = _gridView->GetRemainingMove() != _lastMove;
    if (isOvertaken || move.GridResult->IsGameEnded) ReleaseReservation();
    else CheckTutorial();
}

const LevelTutorial* TutorialManager::FindTutorial(int moveIndex) const
{
    auto step = std::ranges::find(_levelData->LevelTutorials, moveIndex, &LevelTutorial::MoveIndex);
    return step == _levelData->LevelTutorials.end() ? nullptr : &*step;
}

void TutorialManager::CheckTutorial()
{
    if (const LevelTutorial* step = FindTutorial(CurrentMove())) ShowOnceLanded(*step).Forget();
    else ReleaseReservation();
}

Task<> TutorialManager::ShowOnceLanded(LevelTutorial step)
{
    constexpr double Longest = 2;  // seconds
    const FrameLoop& loop = _gridView->Owner().Loop();
    {
        const TouchBlock untilShown(_loadingPanel);
        co_await WaitWhile([this, &loop, end = loop.Time() + Longest] { return loop.Time() < end && IsStillMoving(); },
            _listening.Token());
    }
    co_await ShowTutorial(std::move(step));
}

// The dark would hide how boosters take shape, and how the goals are counted.
bool TutorialManager::IsStillMoving() const
{
    const auto* menu = _board->Find<InGameMenu>();  // none beside a merge board
    return _gridView->BoostersTakeShape() || (menu && menu->IsCounting());
}

// No touch gets through until the step is shown.
void TutorialManager::Reserve(int moveIndex)
{
    const LevelTutorial* step = FindTutorial(moveIndex);
    if (!step || !CanShowTutorial(*step)) return ReleaseReservation();
    _reservedTutorial = step;
    _untilShown.emplace(_loadingPanel, _listening.Token());
}

void TutorialManager::ReleaseReservation()
{
    _reservedTutorial = nullptr;
    _untilShown.reset();
}

static const Core::TutorialCell* CellOfStep(const LevelTutorial& step, Vector2Int cell)
{
    if (size_t(cell.X) >= step.Cells.size() || size_t(cell.Y) >= step.Cells[size_t(cell.X)].size()) return nullptr;
    return &step.Cells[size_t(cell.X)][size_t(cell.Y)];
}

bool TutorialManager::IsBlocked(Vector2Int cell) const
{
    auto refuses = [&](const LevelTutorial* step) {
        if (!step) return false;
        const Core::TutorialCell* own = CellOfStep(*step, cell);
        return !_gridView->IsValid(cell) || (own && !own->Interactable);
    };
    return refuses(ActiveTutorial()) || refuses(_reservedTutorial);
}

// ---- showing a step ----

Task<> TutorialManager::ShowTutorial(LevelTutorial step)
{
    if (_activeTutorial) DisposeActiveTutorial();
    ReleaseReservation();
    if (!CanShowTutorial(step)) co_return;

    const auto ended = _stepEnded = std::make_shared<Completion<>>(Life());
    _activeTutorial = std::move(step);
    try
    {
        co_await ShowWidgets();
    }
    catch (...)  // an unseen step must not keep the board locked
    {
        DisposeActiveTutorial();
        throw;
    }
    co_await ended->Wait();
}

Task<> TutorialManager::ShowWidgets()
{
    const bool isOptional = !_activeTutorial->IsForced;
    const std::vector<Vector2Int> cells = HighlightedCells();
    auto end = [this](const auto&) {
        if (_activeTutorial) DisposeActiveTutorial();
    };

    if (const std::string text = _texts->GetText(_activeTutorial->TextKey); !text.empty())
    {
        _tutorialMessage = co_await _messageFactory->Create();
        _tutorialMessage->Show(text, _activeTutorial->TextOffset, isOptional);
        if (!cells.empty()) _tutorialMessage->KeepClearOf(PixelsOf(cells));
        if (isOptional) _tutorialMessage->OnDisposed.Subscribe(Life(), end);
    }
    if (!cells.empty())
    {
        _tutorialHighlight = co_await _highlightFactory->Create();
        _tutorialHighlight->SetSkippable(isOptional && !_tutorialMessage);
        if (isOptional && !_tutorialMessage) _tutorialHighlight->OnDisposed.Subscribe(Life(), end);
        CutHoles();
        SetBoostersLaunchable();
    }
    if (_activeTutorial->ShowHand)
    {
        _tutorialHand = co_await _handFactory->Create();
        ShowGesture();
    }
    if (isOptional && !_tutorialMessage && !_tutorialHighlight) DisposeActiveTutorial();  // nothing could end it
}

void TutorialManager::DisposeActiveTutorial()
{
    _activeTutorial.reset();
    _handHoles.clear();
    if (Ref<TutorialMessage> message = std::exchange(_tutorialMessage, {})) message->Dispose();
    if (Ref<TutorialHighlight> highlight = std::exchange(_tutorialHighlight, {})) highlight->Dispose();
    if (Ref<TutorialHand> hand = std::exchange(_tutorialHand, {})) hand->Dispose();
    if (auto ended = std::exchange(_stepEnded, {})) ended->Set();
}

std::vector<Vector2Int> TutorialManager::HighlightedCells() const
{
    std::vector<Vector2Int> cells;
    for (const auto& cell : _gridView->GetCells())
    {
        const Core::TutorialCell* own = CellOfStep(*_activeTutorial, cell->Coord);
        if (!own || !own->Highlighted) continue;
        if (cell->Background) cells.push_back(cell->Coord);
        else Log::Error("CellBack is null: {0} {1}", cell->Coord.X, cell->Coord.Y);
    }
    return cells;
}

void TutorialManager::CutHoles()
{
    const LevelTutorial& step = *_activeTutorial;
    for (Vector2Int cell : HighlightedCells())
    {
        // An optional step with a message is read, not played; unless its hand asks for a move.
        const bool isPlayed = step.IsForced || step.ShowHand;
        const bool catches = isPlayed ? !CellOfStep(step, cell)->Interactable : bool(_tutorialMessage);
        const auto hole = CutHole(cell, TutorialHighlight::CellOffset, catches);
        if (hole && (cell == step.HandInitCell || cell == step.HandDestCell)) _handHoles.push_back(*hole);
    }
}

std::optional<TutorialHighlight::Handle> TutorialManager::CutHole(Vector2Int cell, float offset, bool catchesTouches)
{
    const CellView* view = _gridView->GetCell(cell);
    Sprite* tile = view && view->Background ? view->Background->FindInChildren<Sprite>() : nullptr;
    if (!tile || !_tutorialHighlight) return {};
    return _tutorialHighlight->UnmaskOn(*tile, offset, catchesTouches);
}

// A step that teaches a swap of boosters must not let them go off by a tap. With one cell, only a tap can be meant.
void TutorialManager::SetBoostersLaunchable()
{
    const std::vector<Vector2Int> cells = HighlightedCells();
    const auto interactable = std::ranges::count_if(
        cells, [this](Vector2Int cell) { return CellOfStep(*_activeTutorial, cell)->Interactable; });
    for (Vector2Int cell : cells)
        if (Core::PieceData* piece = _gridData->GetCell(cell)->Middle(); piece && piece->Booster())
            piece->CanLaunchInPlace = interactable == 1 || _activeTutorial->BoostersCanLaunchInPlace;
}

// ---- the hand ----

Vector2 TutorialManager::PixelOf(Vector2Int cell) const
{
    const Vector3 place = _gridView->GetWorldPosition(cell, Core::PieceLayer::Background);
    if (_gridView->Owner().FindInParents<Canvas>()) return place;  // the merge board lies on the screen itself
    return Need(_screen->Main(), "the camera").ToScreen(place);
}

Bounds TutorialManager::PixelsOf(const std::vector<Vector2Int>& cells) const
{
    const float side = PixelOf({1, 0}).X - PixelOf({0, 0}).X;
    Bounds all = Bounds::Around(PixelOf(cells.front()), {side, side});
    for (Vector2Int cell : cells) all = all.With(Bounds::Around(PixelOf(cell), {side, side}));
    return all;
}

void TutorialManager::ShowGesture()
{
    using enum LevelTutorial::AnimType;
    _tutorialHand->PlaceAt(PixelOf(_activeTutorial->HandInitCell));
    switch (_activeTutorial->HandAnimType)
    {
    case SwipeLeft: return _tutorialHand->ShowLeftAnim();
    case SwipeRight: return _tutorialHand->ShowRightAnim();
    case SwipeUp: return _tutorialHand->ShowUpAnim();
    case SwipeDown: return _tutorialHand->ShowDownAnim();
    case Tap: return _tutorialHand->ShowTapAnim();
    case Drag:
        _tutorialHand->ShowDragAnim(PixelOf(_activeTutorial->HandDestCell));
        return ShowDragAnim(_tutorialHand->Life()).Forget();
    }
}

// The finger must come down on the first cell and go up on the second.
Task<> TutorialManager::ShowDragAnim(CancelToken until)
{
    const Vector2Int from = _activeTutorial->HandInitCell, to = _activeTutorial->HandDestCell;
    const Ref<TutorialHand> hand = _tutorialHand;
    for (bool isHeld = false; hand == _tutorialHand; isHeld = !isHeld)
    {
        AllowDragEnd(isHeld ? to : from, isHeld ? from : to);
        co_await WaitUntil([this, isHeld] { return _merge->IsPointerDown != isHeld; }, until);
    }
}

void TutorialManager::AllowDragEnd(Vector2Int allowed, Vector2Int refused)
{
    constexpr float DragOffset = 55;
    for (const TutorialHighlight::Handle& hole : std::exchange(_handHoles, {})) hole.Dispose();
    for (Vector2Int cell : {allowed, refused})
    {
        if (const auto hole = CutHole(cell, DragOffset, cell == refused)) _handHoles.push_back(*hole);
        if (CellOfStep(*_activeTutorial, cell))
            _activeTutorial->Cells[size_t(cell.X)][size_t(cell.Y)].Interactable = cell == allowed;
    }
}
