#include "Gameplay/Merge/Changes/MergeFailedAnimation.h"
#include "Engine/Motion/Tween.h"

void MergeFailedAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f.FIELDS(_moveSFX);
}

Task<> MergeFailedAnimation::Play(GridView& grid, std::shared_ptr<Core::MergeFailedChange> change)
{
    Task<> deselection = PlayInParallel(grid, change->SubChanges());
    {
        auto playing = change->MarkPlaying();
        PlayForget(_moveSFX);
        if (PieceViewHandle piece = grid.GetPiece(change->From())) co_await SlideHome(grid, piece, *change->To().Index);
        else Log::Error("Failed to find move failed piece");
    }
    co_await deselection;
    SetAnimationChanged(grid);
}

// Only the visual part slides: the next move may take the piece itself to another cell meanwhile.
Task<> MergeFailedAnimation::SlideHome(GridView& grid, PieceViewHandle piece, Vector2Int from) const
{
    constexpr double SlideTime = 0.1;
    Animate(piece, PieceAnimation::MoveFailed);
    SceneObject& visual = piece->GetVisualParent();
    visual.SetPosition(grid.GetWorldPosition(from, Core::PieceLayer::Middleground));
    SetAnimationChanged(grid, SlideTime);
    co_await LocalMove(visual, {}, SlideTime).KillWith(piece->Owner().Use()).Done();
}
