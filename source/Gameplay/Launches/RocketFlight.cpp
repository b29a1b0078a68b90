#include "Gameplay/Launches/RocketFlight.h"
#include "Gameplay/Visual/GridViewExtensions.h"

void RocketFlight::Fields(FieldList& f)
{
    PieceLaunchAnimationHandler::Fields(f);
    f.FIELDS(_rocketSpeed, _destroyTime, _rocketSFX, _normalPieceSFX);
}

static double TimeToFartherEnd(int first, int at, int last, float speed)
{
    return speed > 0 ? std::max(last - at, at - first) / speed : 0;
}

double RocketFlight::GetRowTime(const GridView& grid, Vector2Int from) const
{
    return TimeToFartherEnd(GetFirstColumnInRow(grid, from.Y), from.X, GetLastColumnInRow(grid, from.Y), _rocketSpeed);
}

double RocketFlight::GetColumnTime(const GridView& grid, Vector2Int from) const
{
    return TimeToFartherEnd(GetFirstRowInColumn(grid, from.X), from.Y, GetLastRowInColumn(grid, from.X), _rocketSpeed);
}

Wave::Hits RocketFlight::PlayWave(GridView& grid, const Core::LaunchChange& launch) const
{
    Vector2Int centre = CentreOf(launch);
    return Wave{.Centre = {float(centre.X), float(centre.Y)}, .Speed = _rocketSpeed, .NormalPieceSFX = _normalPieceSFX}
        .Play(grid, Handlers(), launch);
}
