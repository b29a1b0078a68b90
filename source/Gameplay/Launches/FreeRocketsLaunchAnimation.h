#pragma once
#include "Gameplay/Launches/RocketFlight.h"

// A combined booster turns into several rockets that belong to no cell and all fly at once.
class FreeRocketsLaunchAnimation : public RocketFlight
{
protected:
    struct RocketData
    {
        Core::PieceId RocketType;
        Vector2Int Index;  // where it starts
    };
    using Rockets = std::vector<RocketData>;

    virtual Rockets CreateRocketsData(const GridView& grid, Vector2Int centre) const = 0;
    virtual double GetLaunchDelay(const GridView& grid, const Rockets& rockets) const = 0;  // until the last has flown
    virtual Task<> GetReady(GridView&, LaunchPointer) const { return {}; }
    virtual void Announce() const {}
    Task<> Launch(
        GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside) override;

private:
    PieceViewHandle CreateFreeRocket(GridView& grid, const RocketData& rocket) const;
    Task<> Remove(GridView& grid, PieceViewHandle rocket, double at) const;
};
