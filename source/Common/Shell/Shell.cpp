#include "Common/Shell/Shell.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Level/LevelResults.h"
#include "Common/Level/LevelsData.h"
#include "Common/Scenes/DisableTimer.h"
#include "Common/Scenes/InGameLoading.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Scenes/VelmoraScenes.h"
#include "Common/Shell/CustomBuildData.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Random.h"
#include "Engine/Motion/Motions.h"
#include "Engine/Scene/Template.h"

void AddShellComponents(ComponentTypes& types)
{
    types.Add<GameParent>();
    types.Add<MainMenuParent>();
    types.Add<MiniGameParent>();
    types.Add<LoadingPanel>();
    types.Add<DisableTimer>();
    types.Add<InGameLoading>();
}

void AddShell(Scope& project)
{
    auto& assets = project.Get<Assets>();
    project.AddTopics<MenuOpened, GameOpened, MiniGameStateChanged, DoneLoadGame, DoneLoadGameAnim, SwitchTabIndex>();
    project.Add<CustomBuildData>();
    project.Add<LevelsData>(*assets.Load<LevelsData>("settings/levels-data"));
    project.Add<CurrentLevel>();
    project.Add<LevelResults>();
    auto& states = project.Add<StateManager>();

    auto& roots = project.Add<SceneRoots>();
    auto& loader = project.Add<SceneLoader>(project);
    project.Add<VelmoraScenes>(loader, roots, states, project.Get<Motions>(), assets, project.Get<Topic<MenuOpened>>(),
        project.Get<Topic<GameOpened>>(), project.Get<Topic<MiniGameStateChanged>>());

    auto& panel =
        assets.Load<Template>("shell/loading")->Copy(project, project.Get<SceneTree>().Root()).Get<LoadingPanel>();
    project.Provide<LoadingPanel>(panel);
    project.Provide<ILoadingPanel>(panel);
}
