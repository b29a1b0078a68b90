#pragma once
#include "Gameplay/Visual/AnimationHandler.h"
#include <map>

// Two items become the next of their chain, at once: the finger or the magnet has already brought them together.
class MergeEggAnimation : public AnimationHandlerOf<Core::MergeChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::Merge; }
    void Fields(FieldList& f) override;

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::MergeChange> merge) override;

private:
    PieceViewHandle Replace(GridView& grid, Core::MergeChange& merge) const;

    AssetRef<AudioPlayer> MergeSFX;
    std::map<Core::PieceId, AssetRef<AudioPlayer>> MergeSFXPerId;  // by what is created
};
