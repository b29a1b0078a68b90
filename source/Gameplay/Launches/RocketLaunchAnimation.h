#pragma once
#include "Gameplay/Launches/RocketFlight.h"

// A rocket races along its line. What it breaks is filled up when it has reached the end.
class RocketLaunchAnimation : public RocketFlight
{
protected:
    Task<> Launch(
        GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside) override;

private:
    bool FliesAlongRow() const;
    void FreezeLine(const GridView& grid, const Core::LaunchChange& launch);
    Task<> Remove(GridView& grid, PieceViewHandle booster, LaunchPointer launch, double at) const;
};
