#pragma once
#include "Gameplay/Visual/AnimationHandler.h"

// A move that did nothing itself: only what follows from it is shown.
class NothingAnimation : public AnimationHandlerOf<Core::NothingChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::Nothing; }

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::NothingChange> change) override;
};
