#include "Gameplay/Merge/Changes/MergeEggAnimation.h"

void MergeEggAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f.FIELDS(MergeSFX, MergeSFXPerId);
}

Task<> MergeEggAnimation::Play(GridView& grid, std::shared_ptr<Core::MergeChange> merge)
{
    PieceViewHandle created;
    {
        auto playing = merge->MarkPlaying();  // before any wait: the model never takes a merge back
        for (const Core::PiecePointer& piece : merge->MergedPieces)
            co_await WaitForPieceToBeReady(grid, piece, merge->CancellationToken());
        while (grid.GetCell(merge->CreatedBooster.Index)->IsMiddleReserved())
            co_await NextFrame(merge->CancellationToken());
        SetAnimationChanged(grid);
        created = Replace(grid, *merge);
    }
    created->IsAnimating = true;
    co_await PlayInParallel(grid, merge->SubChanges());
    if (created) created->IsAnimating = false;
    SetAnimationChanged(grid);
}

PieceViewHandle MergeEggAnimation::Replace(GridView& grid, Core::MergeChange& merge) const
{
    std::vector<PieceViewHandle> pieces;
    for (const Core::PiecePointer& pointer : merge.MergedPieces)
        if (PieceViewHandle piece = grid.GetPiece(pointer)) pieces.push_back(piece);
        else Log::Info("[ERROR] Failed to destroy merge piece because it was null");
    ApplyGoalChange(merge, pieces);
    for (const PieceViewHandle& piece : pieces) grid.DestroyPiece(piece);

    const auto own = MergeSFXPerId.find(merge.CreatedBooster.Id);
    PlayForget(own == MergeSFXPerId.end() ? MergeSFX : own->second);

    PieceViewHandle created = grid.CreatePiece(merge.CreatedBooster, false);
    created->UserCreated = !merge.IsAutoMerge;
    Animate(created, PieceAnimation::Start);
    return created;
}
