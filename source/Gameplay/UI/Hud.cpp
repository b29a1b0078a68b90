#include "Gameplay/UI/Hud.h"
#include "Common/Scenes/GameParent.h"
#include "Gameplay/UI/Character/CharacterManager.h"
#include "Gameplay/UI/Goals/AnimateEventItem.h"
#include "Gameplay/UI/Goals/CurtainCounters.h"
#include "Gameplay/UI/Goals/GoalItem.h"
#include "Gameplay/UI/Goals/GridTargetItem.h"
#include "Gameplay/UI/Goals/LevelTargetPopUp.h"
#include "Gameplay/UI/Hints/HintManager.h"
#include "Gameplay/UI/HudServices.h"
#include "Gameplay/UI/InGameMenu.h"
#include "Gameplay/UI/LevelEnd/EndGameTrailFactory.h"
#include "Gameplay/UI/LevelEnd/LevelManager.h"
#include "Gameplay/UI/LevelEnd/OutOfMoveBoosterItem.h"
#include "Gameplay/UI/LevelEnd/OutOfMoveDialog.h"
#include "Gameplay/UI/LevelEnd/OutOfMovePopUp.h"
#include "Gameplay/UI/LevelEnd/QuitButtonListener.h"
#include "Gameplay/UI/LevelEnd/ReplayDialog.h"
#include "Gameplay/UI/LevelEnd/TournamentEntry.h"
#include "Gameplay/UI/LevelEnd/WinRecorder.h"
#include "Gameplay/UI/LevelEnd/WinSequencePlayer.h"
#include "Gameplay/UI/PanelPreparer.h"
#include "Gameplay/UI/PowerUps/PowerUpPanel.h"
#include "Gameplay/UI/SettingsPopOut.h"
#include "Gameplay/UI/Tutorial/PowerUpTutorialManager.h"

void AddHudComponents(ComponentTypes& types)
{
    types.Add<AnimateTargetItem>();
    types.Add<AnimateTargetParent>();
    types.Add<TargetItem>();
    types.Add<GridTargetItem>();
    types.Add<AnimateEventItem>();
    types.Add<InGameMenu>();
    types.Add<CharacterManager>();
    types.Add<SettingsPopOut>();
    types.Add<PowerUpItem>();
    types.Add<PowerUpPanel>();
    types.Add<GoalItem>();
    types.Add<LevelTargetPopUp>();
    types.Add<WinSequencePlayer>();
    types.Add<WinDialog>();
    types.Add<OutOfMovePopUp>();
    types.Add<OutOfMoveDialog>();
    types.Add<OutOfMoveBoosterItem>();
    types.Add<ReplayDialog>();
    types.Add<QuitPanelDialog>();
}

void AddHudToScene(Scope& scene)
{
    auto& assets = scene.Get<Assets>();
    scene.Add<HudServices>(scene);
    scene.Add<AnimateTargetFactory>(scene);
    scene.Add<CurtainCounters, ICurtainCounters>(assets.Load<Template>("hud/curtain-counter"));
    scene.Add<EndGameTrailFactory, IEndGameTrailFactory>(scene, assets.Load<Template>("level-end/end-trail"));
    scene.Add<AnimateEventItemFactory, IAnimateEventItemFactory>(scene, assets.Load<Template>("hud/event-icon"));
}

void AddHudToLevel(Scope& level)
{
    SceneObject& place = level.Get<SceneRoots>().Game->Interface();
    level.Provide(*place.FindInChildren<InGameMenu>());
    BindTemplateAsync<LevelTargetPopUp>(level, "hud/goals-notice", place);
    BindTemplateAsync<OutOfMovePopUp>(level, "level-end/moves-notice", place);
    BindTemplateAsync<OutOfMoveDialog>(level, "level-end/out-of-moves", place);
    BindTemplateAsync<ReplayDialog>(level, "level-end/replay", place);
    BindTemplateAsync<QuitPanelDialog>(level, "level-end/quit", place);
    BindTemplateAsync<WinDialog>(level, "level-end/win", place);
    BindTemplateAsync<PowerUpPanel>(level, "hud/power-up-panel", place);
    level.Add<PanelPreparer>(std::vector<std::string>{"level-end/moves-notice", "level-end/out-of-moves",
        "level-end/replay", "level-end/win", "level-end/quit", "hud/power-up-panel"});
    level.Add<PowerUpTutorialManager>();
    level.Add<HintManager>();
    level.Add<WinFactsFinder>();
    level.Add<TournamentEntry>();
    level.Add<WinRecorder>();
    level.Add<LevelManager>();
    level.Add<QuitButtonListener>();
    level.Get<Assets>().Load<Template>("level-end/win-sequence")->Copy(level, place);
}
