#pragma once
#include "Gameplay/Visual/AnimationHandler.h"

// A booster draws itself up before it goes off.
class PreLaunchAnimation : public AnimationHandlerOf<Core::PreLaunchChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::PreLaunch; }

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::PreLaunchChange> change) override;
};
