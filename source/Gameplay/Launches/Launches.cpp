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
    types.Add<RocketLaunchAnimation>();
    types.Add<RocketRocketLaunchAnimation>();
    types.Add<RocketBombLaunchAnimation>();
    types.Add<BombLaunchAnimation>();
    types.Add<PropellerLaunchAnimation>();
    types.Add<PropellerInSkyAnimation>();
    types.Add<PropellerWithBoosterLaunchAnimation>();
    types.Add<LaserController>();
    types.Add<BoardDimmer>();
    types.Add<DiscoLaser>();
    types.Add<DiscoLaunchAnimation>();
    types.Add<DiscoDiscoLaunchAnimation>();
    types.Add<DiscoWithBoosterLaunchAnimation>();
    types.Add<DynamiteLaunchAnimation>();
}
