#pragma once
#include "Gameplay/Visual/AnimationHandler.h"

// An item that was dropped on a free cell stays there.
class MergeValidMoveAnimation : public AnimationHandlerOf<Core::ValidMoveChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::ValidMove; }
    void Fields(FieldList& f) override;

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::ValidMoveChange> change) override;

private:
    AssetRef<AudioPlayer> _moveSFX;
};
