#include "Gameplay/Animation/Launches.h"
#include "Engine/Scene/ComponentTypes.h"
#include "Gameplay/Animation/BombLaunchAnimation.h"
#include "Gameplay/Animation/FreeRocketsLaunchAnimation.h"
#include "Gameplay/Animation/RocketLaunchAnimation.h"

void AddLaunchComponents(ComponentTypes& types)
{
    types.Add<PieceLaunchAnimationHandler>();
    types.Add<RocketLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<RocketRocketLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<RocketBombLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<BombLaunchAnimation, PieceLaunchAnimationHandler>();
}
