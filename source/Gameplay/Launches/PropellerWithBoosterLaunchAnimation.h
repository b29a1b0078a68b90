#pragma once
#include "Gameplay/Launches/PropellerInSkyAnimation.h"

// A propeller that carries another booster to its target and sets it off there.
class PropellerWithBoosterLaunchAnimation : public PropellerInSkyAnimation
{
protected:
    Task<> Launch(
        GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside) override;
};
