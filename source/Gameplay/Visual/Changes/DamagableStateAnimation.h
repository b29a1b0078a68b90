#pragma once
#include "Gameplay/Visual/AnimationHandler.h"

// A piece shows that it can be hit now, or no more.
class DamagableStateAnimation : public AnimationHandlerOf<Core::DamagableStateChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::DamagableState; }

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::DamagableStateChange> change) override;
};
