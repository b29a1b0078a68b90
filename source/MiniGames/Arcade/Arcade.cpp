#include "MiniGames/Arcade/Arcade.h"
#include "Common/Menu/Doors.h"
#include "Common/Scenes/SceneLoader.h"
#include "Engine/Physics/Body.h"
#include "MiniGames/Arcade/Development/BtnExit.h"
#include "MiniGames/Arcade/Development/DefaultUI.h"
#include "MiniGames/Arcade/Development/MiniGameScriptable.h"
#include "MiniGames/Arcade/Dialogs/MiniGameLeaveDialog.h"
#include "MiniGames/Arcade/Dialogs/MiniGameReplayDialog.h"
#include "MiniGames/Arcade/Dialogs/MiniGameTryAgainDialog.h"
#include "MiniGames/Arcade/Dialogs/MiniGameWinDialog.h"
#include "MiniGames/Arcade/Dialogs/PlayMiniGameDialog.h"
#include "MiniGames/Arcade/Dialogs/PlayMiniGameMenuDialog.h"
#include "MiniGames/Arcade/EffectableButton.h"
#include "MiniGames/Arcade/MiniGameBehaviour.h"
#include "MiniGames/Arcade/MiniGameMusic.h"
#include "MiniGames/Arcade/MiniGameScene.h"
#include "MiniGames/Arcade/MiniGameVisit.h"
#include "MiniGames/Arcade/MiniGamesCollection.h"
#include "MiniGames/Arcade/Movers/BackGroundMoover.h"
#include "MiniGames/Arcade/Movers/CameraStaticMover.h"
#include "MiniGames/Arcade/Movers/ClimbingCamera.h"
#include "MiniGames/Arcade/Movers/FlappyEvents.h"
#include "MiniGames/Arcade/Movers/InfiniteBackground.h"
#include "MiniGames/Arcade/Movers/ObjectMover.h"
#include "MiniGames/Arcade/Movers/Parallax.h"
#include "MiniGames/Arcade/Movers/PassingClouds.h"
#include "MiniGames/Arcade/Movers/ScoreCoins.h"
#include "MiniGames/Arcade/Movers/SpriteMover.h"
#include "MiniGames/Arcade/Movers/ThrowingPieces.h"
#include "MiniGames/Arcade/ObjectPooler.h"
#include "MiniGames/Arcade/Widgets/ScoreLine.h"
#include "MiniGames/Arcade/Widgets/SpineAnimationPlanner.h"

static void AddArcadeComponents(ComponentTypes& types)
{
    types.Add<MiniGameFrame>();
    types.Add<ScoreLine>();
    types.Add<SpineAnimationPlanner>();
    types.Add<ClimbingCamera>();
    types.Add<Parallax>();
    types.Add<EffectableButton>();
    types.Add<MiniGameMusic>();
    types.Add<ObjectPooler>();
    types.Add<Body>();
    types.Add<CameraStaticMover>();
    types.Add<FlappyEvents>();
    types.Add<InfiniteBackground>();
    types.Add<BackGroundMoover>();
    types.Add<SpriteMover>();
    types.Add<ObjectMover>();
    types.Add<ScoreCoins>();
    types.Add<PassingClouds>();
    types.Add<ThrowingPieces>();
    types.Add<MiniGameLeaveDialog>();
    types.Add<MiniGameReplayDialog>();
    types.Add<MiniGameTryAgainDialog>();
    types.Add<MiniGameWinDialog>();
    types.Add<PlayMiniGameMenuDialog>();
    types.Add<PlayMiniGameDialog>();
    types.Add<MiniGameScriptable>();
    types.Add<BtnExit>();
    types.Add<DefaultUI>();
}

static void AddArcadeToProject(Scope& project)
{
    project.Add<MiniGameCatalogue>(*project.Get<Assets>().Load<MiniGameCatalogue>("mini-games/catalogue"));
    project.Add<MiniGamesCollection>();
    project.Add<MiniGameVisit>();
    project.Get<SceneLoader>().Add("MiniGame", ComposeMiniGameScene);
}

static void AddArcadeToMenu(Scope& menu, SceneObject& dialogs)
{
    BindTemplateAsync<PlayMiniGameMenuDialog>(menu, "mini-games/offer", dialogs);
    BindDoor<PlayMiniGameDoor>(menu, "mini-games/episode-offer", dialogs);
}

const Feature ArcadeFeature{AddArcadeComponents, AddArcadeToProject, AddArcadeToMenu};
