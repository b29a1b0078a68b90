#include "Gameplay/Visual/Changes/HitAnimation.h"

Task<> HitAnimation::Play(GridView& grid, std::shared_ptr<Core::HitChange> change)
{
    auto playing = change->MarkPlaying();
    Animate(grid.GetPiece(change->PieceToHit), PieceAnimation::Hit, change->CancellationToken());
    co_await PlayInParallel(grid, change->SubChanges());
}
