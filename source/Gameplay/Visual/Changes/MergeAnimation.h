#pragma once
#include "Gameplay/Pieces/Effects/EffectType.h"
#include "Gameplay/Visual/AnimationHandler.h"
#include "Gameplay/Visual/Changes/PieceCounter.h"
#include <map>

// Pieces gather in one cell and become a new one.
class MergeAnimation : public AnimationHandlerOf<Core::MergeChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::Merge; }
    void Fields(FieldList& f) override;

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::MergeChange> merge) override;

private:
    using Pieces = std::vector<PieceViewHandle>;
    Task<> Show(GridView& grid, std::shared_ptr<Core::MergeChange> merge, std::shared_ptr<Tasks> beside);
    Task<> WaitForUpperLayerToDestroy(GridView& grid, std::shared_ptr<Core::MergeChange> merge) const;
    Task<Pieces> WaitForMergedPieces(GridView& grid, std::shared_ptr<Core::MergeChange> merge) const;
    static bool IsMergeCenterAvailable(const GridView& grid, const Core::MergeChange& merge);
    Task<> Gather(GridView& grid, std::shared_ptr<Core::MergeChange> merge, Pieces pieces, Vector3 centre);
    Task<> ShowCreatedPiece(GridView& grid, std::shared_ptr<Core::MergeChange> merge, PieceViewHandle created,
        std::shared_ptr<Tasks> beside) const;
    static void InstantiateEffect(const PieceViewHandle& at, EffectType type);

    float Duration = 0.2f;  // seconds until all have come together
    AssetRef<AudioPlayer> MergeSFX;
    std::map<Core::PieceId, AssetRef<AudioPlayer>> MergeSFXPerId;  // by what is created
    PieceCounter _counter;
};
