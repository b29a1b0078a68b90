#include "Gameplay/UI/InputController.h"
#include "Gameplay/UI/Tutorial/TutorialManager.h"

void InputController::Created()
{
    if (_swapModeChange)
        _swapModeChange->Subscribe(
            Life(), [this](const Core::NeedSwapModeChange& change) { RejectSwapMode = change.SwapMode; });
}

void InputController::Update()
{
    if (_pointer->WentDown()) _clicked = {};  // also while nothing counts, or this press would drag the old piece
    if (!_gridView->Inited() || ForceBlocked || (_loadingPanel && _loadingPanel->IsRCBlocked())) return;
    if (_pointer->WentDown()) Press();
    else if (!_clicked) return;
    else if (_pointer->WentUp()) Release();
    else if (_pointer->IsDown()) Drag();
    else _clicked = {};  // lifted while nothing counted
}

void InputController::Press()
{
    _firstClick = ToWorld(_pointer->Position());
    PieceView* piece = TryGetPiece(_pointer->Position());
    _clicked = piece ? PieceViewHandle(*piece) : PieceViewHandle();
}

// The second tap on a button of a dialog that has just gone is not meant for the board beneath.
void InputController::Release()
{
    const Vector2 pixel = _pointer->Position();
    const bool isTap = TryGetPiece(pixel) == _clicked.Get() || HasFallenAway();
    if (!isTap) Drag();  // a quick flick moves and ends within one frame
    else if (!_pointer->IsLateTap(pixel)) RelayInput(_clicked->Coord()).Forget();
    _clicked = {};
}

// The finger has kept still, and the piece has not.
bool InputController::HasFallenAway() const
{
    const Vector2 pixel = _pointer->Position();
    const Vector2Int cell = _clicked->Coord();
    return !HasMoved(ToWorld(pixel) - _firstClick) && _gridView->IsValid(cell) && !IsCovered(pixel) &&
           !IsBlockedByTutorial(cell);
}

void InputController::Drag()
{
    Vector2 way = ToWorld(_pointer->Position()) - _firstClick;
    if (!HasMoved(way)) return;
    Vector2Int from = _clicked->Coord();
    if (from == PieceView::NoCell) return void(_clicked = {});  // the piece has left the board
    Vector2Int step =
        std::abs(way.X) > std::abs(way.Y) ? Vector2Int{way.X > 0 ? 1 : -1, 0} : Vector2Int{0, way.Y > 0 ? -1 : 1};
    if (IsBlocked(from, from + step)) return;  // the finger may still turn to another neighbour
    RelayInput(from, from + step).Forget();
    _clicked = {};
}

// ---- what lies under the finger ----

Vector2 InputController::ToWorld(Vector2 pixel) const
{
    Camera* camera = _screen->Main();
    return camera ? Vector2(camera->ToWorld(pixel)) : Vector2{};
}

// Nothing on the board takes the pointer itself, so whatever does lies over it.
bool InputController::IsCovered(Vector2 pixel) const { return !_pointer->HitAll(pixel).empty(); }

PieceView* InputController::TryGetPiece(Vector2 pixel) const
{
    if (IsCovered(pixel)) return nullptr;
    Vector2 world = ToWorld(pixel);
    PieceView* piece = FindPiece(world);
    if (!piece || !_gridView->IsValid(piece->Coord())) return nullptr;
    if (PieceView* root = piece->Root.Get()) piece = root;
    piece = &GetBestChildrenPiece(*piece, world);
    return IsBlockedByTutorial(piece->Coord()) ? nullptr : piece;
}

// Pieces that fall are touched where they are seen, not where they will lie.
PieceView* InputController::FindPiece(Vector2 world) const
{
    PieceView* best = nullptr;
    float nearest = 0;
    const float half = _gridView->CellSize() * 0.5f;
    auto consider = [&](const PieceViewHandle& piece) {
        Vector2 away = Vector2(piece->Owner().Position()) - world;
        if (std::abs(away.X) > half || std::abs(away.Y) > half || !piece->Owner().IsActive()) return;
        bool isCloser = !best || away.SquaredLength() < nearest - 0.0001f;
        if (!isCloser) return;  // of one cell the upper layer comes first
        best = piece.Get();
        nearest = away.SquaredLength();
    };
    for (const auto& cell : _gridView->GetCells()) cell->ForEachPiece(consider);
    return best;
}

PieceView& InputController::GetBestChildrenPiece(PieceView& piece, Vector2 world) const
{
    auto distance = [&](const PieceView& part) { return (Vector2(part.Owner().Position()) - world).SquaredLength(); };
    PieceView* best = &piece;
    for (const auto* parts : {&piece.ChildrenPieces, &piece.VisualChildrens})
        for (const Ref<PieceView>& part : *parts)
            if (part && part->Owner().IsActive() && part->Coord() != PieceView::NoCell &&
                distance(*part) < distance(*best))
                best = part.Get();
    return *best;
}

// ---- what may be played ----

bool InputController::IsBlocked(Vector2Int from, Vector2Int to) const
{
    Camera* camera = _screen->Main();
    if (!camera || IsBlockedByTutorial(to) || IsLocked(from, to)) return true;
    return IsCovered(camera->ToScreen(_gridView->GetWorldPosition(to, Core::PieceLayer::Middleground)));
}

// Boosters may be swapped all the same.
bool InputController::IsLocked(Vector2Int from, Vector2Int to) const
{
    if (!_visualLockedPieces || !(_visualLockedPieces->IsLocked(from) || _visualLockedPieces->IsLocked(to)))
        return false;
    auto isBooster = [&](Vector2Int at) {
        CellView* cell = _gridView->GetCell(at);
        PieceView* middle = cell ? cell->Middle().Get() : nullptr;
        return middle && middle->Type() == Core::PieceType::Booster;
    };
    return !isBooster(from) && !isBooster(to);
}

bool InputController::IsBlockedByTutorial(Vector2Int cell) const
{
    return _tutorialManager && _tutorialManager->IsBlocked(cell);
}

// ---- handed to the board once everything else of this frame has happened ----

Task<> InputController::RelayInput(Vector2Int cell)
{
    co_await At(Moment::Late, Life());
    _gridView->Click(cell);
}

Task<> InputController::RelayInput(Vector2Int from, Vector2Int to)
{
    if (RejectSwapMode) co_return;
    co_await At(Moment::Late, Life());
    _gridView->Swap(from, to);
}
