#pragma once
#include "Gameplay/Visual/AnimationHandler.h"

// An item that was dropped on one it cannot be merged with slides home.
class MergeFailedAnimation : public AnimationHandlerOf<Core::MergeFailedChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::MergeFailed; }
    void Fields(FieldList& f) override;

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::MergeFailedChange> change) override;

private:
    Task<> SlideHome(GridView& grid, PieceViewHandle piece, Vector2Int from) const;

    AssetRef<AudioPlayer> _moveSFX;
};
