#pragma once
#include "Gameplay/Visual/Changes/SelectPieceAnimation.h"

// Beside the marks on the tiles, the item that is picked up swells and its partners wave.
class MergeSelectAnimation : public SelectPieceAnimation
{
protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::SelectPieceChange> change) override
    {
        co_await SelectPieceAnimation::Play(grid, change);
        if (!change->Piece) co_return;
        Animate(grid.GetPiece(*change->Piece), PieceAnimation::Selected);
        for (const Core::PiecePointer& partner : change->MergeReadyPieces)
            Animate(grid.GetPiece(partner), PieceAnimation::Hint);
    }
};
