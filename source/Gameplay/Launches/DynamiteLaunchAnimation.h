#pragma once
#include "Gameplay/Launches/BlastLaunchAnimation.h"

// Dynamite blasts from its own cell.
class DynamiteLaunchAnimation : public BlastLaunchAnimation
{
protected:
    int* Count() const override;
    Vector2 GetCentre(const GridView& grid, const Core::LaunchChange& launch) const override;
};
