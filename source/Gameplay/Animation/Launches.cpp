/*
 * Registers the launch animations and the effects they share the board with in the scene's table
 * of component types. Where a registration names a second type, that type has been registered on
 * an earlier line; keep this order when adding one.
 */
#include "Gameplay/Animation/Launches.h"
#include "Engine/Scene/ComponentTypes.h"
#include "Gameplay/Animation/BlastLaunchAnimation.h"
#include "Gameplay/Animation/BombLaunchAnimation.h"
#include "Gameplay/Animation/DiscoLaunchAnimation.h"
#include "Gameplay/Animation/DiscoWithBoosterLaunchAnimation.h"
#include "Gameplay/Animation/FreeRocketsLaunchAnimation.h"
#include "Gameplay/Animation/LaserController.h"
#include "Gameplay/Animation/Night.h"
#include "Gameplay/Animation/PropellerLaunchAnimation.h"
#include "Gameplay/Animation/PropellerWithBoosterLaunchAnimation.h"
#include "Gameplay/Animation/RocketLaunchAnimation.h"

void AddLaunchComponents(ComponentTypes& types)
{
    // Comes first because most of the lines below name it as their second type.
    types.Add<PieceLaunchAnimationHandler>();
    types.Add<RocketLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<RocketRocketLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<RocketBombLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<BombLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<PropellerLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<PropellerInSkyAnimation, PieceLaunchAnimationHandler>();
    // Names PropellerInSkyAnimation instead of the general handler, so it has to follow that line.
    types.Add<PropellerWithBoosterLaunchAnimation, PropellerInSkyAnimation>();
    // This type and the next two are registered without a second type, since they are not listed
    // as launch handlers.
    types.Add<LaserController>();
    types.Add<Night>();
    types.Add<DiscoLaser>();
    types.Add<DiscoLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<DiscoDiscoLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<DiscoWithBoosterLaunchAnimation, PieceLaunchAnimationHandler>();
    types.Add<DynamiteLaunchAnimation, PieceLaunchAnimationHandler>();
}
