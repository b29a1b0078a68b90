#include "Common/Shell/Shell.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Level/LevelResults.h"
#include "Common/Level/LevelsData.h"
#include "Common/Scenes/DisableTimer.h"
#include "Common/Scenes/GameParent.h"
#include "Common/Scenes/InGameLoading.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Scenes/MainMenuParent.h"
#include "Common/Scenes/MiniGameParent.h"
#include "Common/Scenes/VelmoraScenes.h"
#include "Common/Shell/CustomBuildData.h"
#include "Engine/Data/Assets.h"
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
    project.Add<CustomBuildData>(*assets.Load<CustomBuildData>("settings/build"));
    project.Add<LevelsData>(LevelsData::Read(assets));
    project.Add<CurrentLevel>();
    project.Add<LevelResults>();

    auto& panel =
        assets.Load<Template>("shell/loading")->Copy(project, project.Get<SceneTree>().Root()).Get<LoadingPanel>();
    project.Provide<LoadingPanel>(panel);
    project.Provide<ILoadingPanel>(panel);

    project.Add<StateManager>();
    project.Add<SceneRoots>();
    project.Add<SceneLoader>(project);
    project.Add<VelmoraScenes>();
}
