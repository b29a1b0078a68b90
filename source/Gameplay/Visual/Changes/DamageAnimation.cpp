#include "Gameplay/Visual/Changes/DamageAnimation.h"
#include "Gameplay/Pieces/Health/PieceHealth.h"
#include "Gameplay/Visual/Changes/StruckPiece.h"

using namespace Core;

Task<> DamageAnimation::Play(GridView& grid, std::shared_ptr<DamageChange> damage)
{
    PieceViewHandle piece = co_await WaitForArrival(grid, damage, damage->Piece);
    if (piece) co_await WaitForUncovered(grid, damage, piece);
    damage->CancellationToken().ThrowIfCancelled();
    {
        auto playing = damage->MarkPlaying();
        if (piece) Hit(grid, *damage, piece);
    }
    co_await PlayInParallel(grid, damage->SubChanges());
}

void DamageAnimation::Hit(GridView& grid, DamageChange& damage, const PieceViewHandle& piece) const
{
    SetAnimationChanged(grid);
    if (PieceHealth* health = piece->Health()) health->Hit();
    if (_vibration) _vibration->Vibrate(VibrationReason::PieceDamage);
    Animate(piece, PieceAnimation::Damage, damage.CancellationToken());
    ApplyGoalChange(damage, piece);
    for (const NewPieceData& created : damage.GetAllPiecesToCreate())
    {
        grid.CreatePiece(created, false);
        SetAnimationChanged(grid);
    }
}
