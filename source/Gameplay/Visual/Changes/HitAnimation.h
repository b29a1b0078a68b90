#pragma once
#include "Gameplay/Visual/AnimationHandler.h"

// A piece answers to a tap.
class HitAnimation : public AnimationHandlerOf<Core::HitChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::Hit; }

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::HitChange> change) override;
};
