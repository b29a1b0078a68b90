#include "Gameplay/Launches/DynamiteLaunchAnimation.h"
#include "Gameplay/Visual/ActiveDiscoCounts.h"

using namespace Core;

int* DynamiteLaunchAnimation::Count() const
{
    auto* counts = Find<ActiveDiscoCounts>();
    return counts ? &counts->Dynamite : nullptr;
}

Vector2 DynamiteLaunchAnimation::GetCentre(const GridView&, const LaunchChange& launch) const
{
    Vector2Int centre = CentreOf(launch);
    return {float(centre.X), float(centre.Y)};
}
