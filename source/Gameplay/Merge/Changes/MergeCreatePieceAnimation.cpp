#include "Gameplay/Merge/Changes/MergeCreatePieceAnimation.h"

Task<> MergeCreatePieceAnimation::Play(GridView& grid, std::shared_ptr<Core::CreatePieceChange> change)
{
    PieceViewHandle created;
    {
        auto playing = change->MarkPlaying();  // before any wait: the egg is paid and must come
        const CellView& cell = *grid.GetCell(change->Piece.Index);
        while (cell.Middle() || cell.IsMiddleReserved()) co_await NextFrame(change->CancellationToken());
        SetAnimationChanged(grid);

        created = grid.CreatePiece(change->Piece, false);
        created->IsAnimating = true;
        Animate(created, PieceAnimation::Idle);
        if (_vibration) _vibration->Vibrate(VibrationReason::MatchCreatingBooster);
        // In order 0, so that it passes under the dialog of an item that the magnet has just unlocked.
        if (_target) co_await WaitForTask(grid, PlayCurveMove(*created, _target->Position(), 0), grid.Life());
        Animate(created, PieceAnimation::Start);
    }
    co_await PlayInParallel(grid, change->SubChanges());
    if (created) created->IsAnimating = false;
    SetAnimationChanged(grid);
}
