#include "Gameplay/Visual/Obstacles/Obstacles.h"
#include "Gameplay/Visual/Obstacles/BirdIdleAnim.h"
#include "Gameplay/Visual/Obstacles/CurtainChainView.h"
#include "Gameplay/Visual/Obstacles/CurtainParticle.h"
#include "Gameplay/Visual/Obstacles/DeactiveAfterGoal.h"
#include "Gameplay/Visual/Obstacles/GrassView.h"
#include "Gameplay/Visual/Obstacles/Health/BushHealth.h"
#include "Gameplay/Visual/Obstacles/Health/CakeHealth.h"
#include "Gameplay/Visual/Obstacles/Health/CornHealth.h"
#include "Gameplay/Visual/Obstacles/Health/GrapeBoxHealth.h"
#include "Gameplay/Visual/Obstacles/Health/IceHealth.h"
#include "Gameplay/Visual/Obstacles/Health/PlayHitOnChild.h"
#include "Gameplay/Visual/Obstacles/HoneyView.h"
#include "Gameplay/Visual/Obstacles/OriginPicture.h"
#include "Gameplay/Visual/Obstacles/PotionSingleView.h"
#include "Gameplay/Visual/Obstacles/RandomPieceIcon.h"
#include "Gameplay/Visual/Obstacles/ShelfBirdAnim.h"
#include "Gameplay/Visual/Obstacles/SoilViewController.h"
#include "Gameplay/Visual/Obstacles/SpineLayerSet.h"

void AddObstacleComponents(ComponentTypes& types)
{
    types.Add<HoneyView>();
    types.Add<GrassView>();
    types.Add<ShelfView>();
    types.Add<ShelfViewController>();
    types.Add<SoilViewController>();
    types.Add<CurtainView>();
    types.Add<CurtainParticle>();
    types.Add<CurtainChainView>();

    types.Add<BushHealth>();
    types.Add<GrapeBoxHealth>();
    types.Add<CakeHealth>();
    types.Add<CornHealth>();
    types.Add<IceHealth>();
    types.Add<DeactiveAfterGoal>();
    types.Add<DeactiveAfterInitGoal>();

    types.Add<BirdIdleAnim>();
    types.Add<ShelfBirdAnim>();
    types.Add<PlayHitOnChild>();
    types.Add<PotionSingleView>();
    types.Add<RandomPieceIcon>();
    types.Add<OriginPicture>();
    types.Add<SpineLayerSet>();
}
