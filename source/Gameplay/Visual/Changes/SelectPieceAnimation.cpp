#include "Gameplay/Visual/Changes/SelectPieceAnimation.h"

using namespace Core;

void SelectPieceAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f.FIELDS(_selectPieceSFX);
}

Task<> SelectPieceAnimation::Play(GridView& grid, std::shared_ptr<SelectPieceChange> change)
{
    auto playing = change->MarkPlaying();
    ReleaseLastPiece(grid);
    if (!change->Piece) co_return;
    _lastPiece = grid.GetPiece(*change->Piece);
    if (!_lastPiece) co_return;
    _lastPiece->GetVisualParent().SetLocalPosition({});
    PlayForget(_selectPieceSFX);
    Mark(grid, _lastPiece->Coord(), PieceAnimation::Selected);
    _lastHints.assign(change->MergeReadyPieces.begin(), change->MergeReadyPieces.end());
    for (const PiecePointer& piece : _lastHints)
        if (PieceViewHandle view = grid.GetPiece(piece)) Mark(grid, view->Coord(), PieceAnimation::Hint);
}

void SelectPieceAnimation::ReleaseLastPiece(GridView& grid)
{
    if (_lastPiece) _lastPiece->GetVisualParent().SetLocalPosition({});
    Animate(_lastPiece, PieceAnimation::Idle);
    _lastPiece = {};
    for (const PiecePointer& piece : _lastHints) Animate(grid.GetPiece(piece), PieceAnimation::Idle);
    for (Vector2Int coord : _lastHintsCoord) SetBackgroundState(grid, coord, PieceAnimation::Idle);
    _lastHintsCoord.clear();
}

void SelectPieceAnimation::Mark(GridView& grid, Vector2Int coord, PieceAnimation state)
{
    SetBackgroundState(grid, coord, state);
    _lastHintsCoord.push_back(coord);
}

void SelectPieceAnimation::SetBackgroundState(GridView& grid, Vector2Int coord, PieceAnimation state)
{
    CellView* cell = grid.GetCell(coord);
    auto* tile = cell && cell->Background ? cell->Background->Find<IMergeBackground>() : nullptr;
    if (tile) tile->SetState(state);
}
