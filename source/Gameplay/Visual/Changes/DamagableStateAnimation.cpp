#include "Gameplay/Visual/Changes/DamagableStateAnimation.h"
#include "Engine/Base/Need.h"
#include "Gameplay/Pieces/Health/PieceStateChanger.h"

using namespace Core;

Task<> DamagableStateAnimation::Play(GridView& grid, std::shared_ptr<DamagableStateChange> change)
{
    auto playing = change->MarkPlaying();
    SetAnimationChanged(grid);
    PieceViewHandle piece = grid.GetPiece(change->Piece);
    if (change->Parent) co_await Delay(0.1, grid.Life());  // what caused it is seen first
    if (!piece) co_return;
    change->CancellationToken().ThrowIfCancelled();
    Need(piece->StateChanger(), piece.ToString() + "'s state changer").ChangeState(change->StateIndex);
    SetAnimationChanged(grid);
}
