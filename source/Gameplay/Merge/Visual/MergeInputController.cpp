#include "Gameplay/Merge/Visual/MergeInputController.h"
#include "Engine/Interface/Group.h"
#include "Gameplay/UI/Tutorial/TutorialManager.h"
#include <algorithm>

bool MergeInputController::IsOpen() const
{
    return _gridView->Inited() && !_loadingPanel->IsRCBlocked() && !ForceBlocked && !_commons->BlockInput;
}

void MergeInputController::Update()
{
    const bool isOpen = IsOpen();
    if (isOpen && _pointer->WentDown()) Press();
    else if (isOpen && _pointer->WentUp()) Release();
    else if (!_pointer->IsDown()) Drop({});  // the finger went up while the board did not listen
    else if (isOpen && _clicked) Hold();
}

void MergeInputController::Press()
{
    _commons->IsPointerDown = true;
    // While a tap is still queued, the cell may hold something else by the time this one is played.
    if (_clicked || _gridView->HasPendingInput() || IsCovered()) return;
    const PieceViewHandle piece = TryGetPiece();
    if (!piece || piece->IsAnimating) return;

    _clicked = piece;
    _pointer->Hold();
    piece->IsAnimating = true;  // the magnet leaves it alone
    piece->SetLayerAndOrder("Sky", 1100);
    RelayInput(piece->Coord()).Forget();
}

void MergeInputController::Release()
{
    const Vector2Int cell = PointedCell();
    const bool isTaken = TryGetPiece() || (_gridView->OpenTileAt(cell) && !_commons->TutorialActive);
    Drop(isTaken ? std::optional(cell) : std::nullopt);
}

void MergeInputController::Drop(std::optional<Vector2Int> onto)
{
    _commons->IsPointerDown = false;
    ReleaseLastBack();
    const PieceViewHandle piece = std::exchange(_clicked, {});
    if (!piece) return;
    piece->IsAnimating = false;
    piece->RevertLayerAndOrder();
    if (!onto) piece->GetVisualParent().SetLocalPosition({});
    RelayInput(onto.value_or(piece->Coord())).Forget();
}

// ---- while an item is held ----

void MergeInputController::Hold()
{
    constexpr float GapsPerSecond = 10;
    const float share = std::clamp(float(Owner().Loop().Delta()) * GapsPerSecond, 0.0f, 1.0f);
    SceneObject& visual = _clicked->GetVisualParent();
    visual.SetPosition(visual.Position() + (FindTarget() - visual.Position()) * share);
}

// Only for the mark under the finger; whether two items merge is up to the recipes.
static bool LookAlike(Core::PieceId a, Core::PieceId b)
{
    using enum Core::PieceId;
    return a == b || (a == MP2 && b == MP3) || (a == MP3 && b == MP2);
}

Vector3 MergeInputController::FindTarget()
{
    const Vector2Int cell = PointedCell();
    MergeBackground* tile = _gridView->OpenTileAt(cell);
    const PieceViewHandle hovered = TryGetPiece();
    if (!tile || cell == _clicked->Coord()) ReleaseLastBack();
    else if (!hovered)
    {
        if (_commons->TutorialActive) ReleaseLastBack();
        else Mark(tile, PieceAnimation::Sit, PieceAnimation::Idle);
    }
    else if (LookAlike(hovered->Id(), _clicked->Id())) Mark(tile, PieceAnimation::Sit, PieceAnimation::Hint);
    else Mark(tile, PieceAnimation::MoveFailed, PieceAnimation::Idle);

    return tile ? _gridView->GetWorldPosition(cell, Core::PieceLayer::Middleground) : Vector3(_pointer->Position());
}

void MergeInputController::Mark(MergeBackground* tile, PieceAnimation state, PieceAnimation afterwards)
{
    if (tile != _lastBG.Get()) ReleaseLastBack();
    _lastBG = tile;
    _lastAnimation = afterwards;
    tile->SetState(state);
}

// The end of the selection takes the hints away from its partners only, so no other tile may be left with one.
void MergeInputController::ReleaseLastBack()
{
    const Ref<MergeBackground> tile = std::exchange(_lastBG, {});
    if (tile) tile->SetState(tile->IsHinted() ? _lastAnimation : PieceAnimation::Idle);
}

// ---- what lies under the finger ----

PieceViewHandle MergeInputController::TryGetPiece() const
{
    const Vector2Int cell = PointedCell();
    if (!_gridView->OpenTileAt(cell) || _tutorialManager->IsBlocked(cell)) return {};
    const PieceViewHandle piece = _gridView->GetCell(cell)->Middle();
    return piece && piece->Id() != Core::PieceId::BlockMid ? piece : PieceViewHandle();
}

bool MergeInputController::IsCovered() const
{
    const std::vector<SceneObject*> hits = _pointer->HitAll(_pointer->Position());
    return hits.empty() || hits.front() != &Owner() || !Group::Allows(Owner());
}

// Handed to the board once everything else of this frame has happened.
Task<> MergeInputController::RelayInput(Vector2Int cell)
{
    co_await At(Moment::Late, Life());
    _gridView->Click(cell);
}
