#include "Gameplay/Launches/Launches.h"
#include "Engine/Scene/ComponentTypes.h"
#include "Gameplay/Launches/BoardDimmer.h"
#include "Gameplay/Launches/BombLaunchAnimation.h"
#include "Gameplay/Launches/DiscoDiscoLaunchAnimation.h"
#include "Gameplay/Launches/DiscoLaunchAnimation.h"
#include "Gameplay/Launches/DiscoWithBoosterLaunchAnimation.h"
#include "Gameplay/Launches/DynamiteLaunchAnimation.h"
#include "Gameplay/Launches/LaserController.h"
#include "Gameplay/Launches/PropellerLaunchAnimation.h"
#include "Gameplay/Launches/PropellerWithBoosterLaunchAnimation.h"
#include "Gameplay/Launches/RocketBombLaunchAnimation.h"
#include "Gameplay/Launches/RocketLaunchAnimation.h"
#include "Gameplay/Launches/RocketRocketLaunchAnimation.h"

void AddLaunchComponents(ComponentTypes& types)
{
    types.Add<PieceLaunchAnimationHandler>();
    types.Add<RocketLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<RocketRocketLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<RocketBombLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<BombLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<PropellerLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<PropellerInSkyAnimation, PieceLaunchAnimationHandler>();
    types.Add<PropellerWithBoosterLaunchAnimation, PropellerInSkyAnimation>();
    types.Add<LaserController>();
    types.Add<BoardDimmer>();
    types.Add<DiscoLaser>();
    types.Add<DiscoLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<DiscoDiscoLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<DiscoWithBoosterLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<DynamiteLaunchAnimation, PieceLaunchAnimationHandler>();
}
