#include "Common/Shell/Shell.h"
#include "Common/Layout/SafeArea.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Level/LevelResults.h"
#include "Common/Level/LevelsData.h"
#include "Common/Scenes/InGameLoading.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Scenes/VelmoraScenes.h"
#include "Common/Shell/CustomBuildData.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Random.h"
#include "Engine/Motion/Motions.h"
#include "Engine/Scene/Template.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/LocalAutoSourceTicker.h"
#include "Framework/Network/LocalBank.h"
#include "Framework/Network/LocalStorage.h"
#include "Framework/Storage/SeagullGiftData.h"
#include "Framework/Storage/TutorialData.h"
#include "Framework/Storage/WinStreakData.h"
#include "Framework/Sync/DataInstaller.h"
#include "Framework/Time/IOnlineTime.h"

void AddShellComponents(ComponentTypes& types)
{
    types.Add<GameParent>();
    types.Add<MainMenuParent>();
    types.Add<MiniGameParent>();
    types.Add<LoadingPanel>();
    types.Add<InGameLoading>();
    types.Add<SafeArea>();
}

void AddPlayer(Scope& project)
{
    auto& storage = project.Add<LocalStorage, IStorageApi, IStorageSync>(project.Get<Files>());
    auto& time = project.Get<IOnlineTime>();
    DataInstaller::InstallBindings(project);
    auto& def = project.Get<BankDef>();
    auto& wallet = project.Get<UserWallet>();
    if (!storage.Load(wallet)) wallet.InitializeWallet(def, time.UtcNowOffset());
    storage.Load(project.Get<SeagullGiftData>());
    storage.Load(project.Get<WinStreakData>());
    storage.Load(project.Get<TutorialData>());
    project.Add<LocalBank, IBankApi, IRecordApi>(wallet, def, storage, time, project.Get<Topic<DoneWalletUpdate>>());
    project.Add<LocalAutoSourceTicker>(
        wallet, def, project.Get<Topic<NeedWalletUpdate>>(), project.Get<Topic<SaveOfflineData>>(), time);
    project.Get<Topic<SaveOfflineData>>().Subscribe(
        project.Closing(), [&](const SaveOfflineData&) { storage.Write(wallet); });
    project.Get<Topic<NeedWalletUpdate>>().Subscribe(
        project.Closing(), [&](const NeedWalletUpdate&) { project.Get<Topic<DoneWalletUpdate>>().Publish(); });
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
