#include "Meta/Home/MenuSteps.h"

#include "Common/Level/LevelResults.h"
#include "Common/Menu/MenuState.h"
#include "Common/Network/ConnectFailDialog.h"
#include "Common/Network/ConnectingDialog.h"
#include "Common/Push/LocalPushManager.h"
#include "Common/Scenes/MainMenuParent.h"
#include "Common/Tutorial/TutorialLogic.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Scene/SceneTree.h"
#include "Meta/Areas/AreaManager.h"
#include "Meta/Chest/ChestManager.h"
#include "Meta/Daily/DailyRewardManager.h"
#include "Meta/Home/HomePage.h"
#include "Meta/Home/PlayButton.h"
#include "Meta/Home/Prompts/RateUsController.h"
#include "Meta/Home/Prompts/WelcomeBackController.h"
#include "Meta/Madness/MadnessController.h"
#include "Meta/Pass/ZestlePassController.h"
#include "Meta/Play/TutorialManager.h"
#include "Meta/Rewards/ResultRewards.h"
#include "Meta/Tournament/Level/LevelTournamentController.h"
#include "Meta/Tournament/TeamBattle/TeamsTournamentController.h"
#include "Meta/Tournament/TeamChest/InTeamTournamentController.h"

#include <algorithm>

template <class T> static T& OnPages(SceneObject& pages)
{
    if (T* found = pages.FindInChildren<T>()) return *found;
    throw std::logic_error("The pages of the menu have no " + TypeName(typeid(T)));
}

static void AddHomeSteps(MenuSteps& steps, Scope& menu, SceneObject& pages)
{
    auto& push = menu.Get<LocalPushManager>();
    steps.SetLocalNotifications = [&push] { push.SetLocalNotifications(); };

    auto& welcomeBack = menu.Get<WelcomeBackController>();
    steps.ShowWelcomeBack = [&welcomeBack] { return welcomeBack.ShowPrizes(); };

    auto& playButton = OnPages<PlayButton>(pages);
    steps.PlayIdle = [&playButton] { playButton.PlayIdle(); };
    steps.PlayLevelUp = [&playButton] { return playButton.PlayLevelUp(); };

    auto& homePage = OnPages<HomePage>(pages);
    steps.SetAnimEnd = [&homePage] { homePage.SetAnimEnd(); };
}

static void AddRewardSteps(MenuSteps& steps, Scope& menu, SceneObject& pages)
{
    auto& rewards = menu.Get<ResultRewards>();
    steps.PreparePrize = [&rewards] { rewards.PreparePrize(); };
    steps.FlyRewards = [&rewards] { return rewards.ExecuteTask(); };

    auto& areas = OnPages<AreaManager>(pages);
    steps.PlayAreaCompleted = [&areas] { return areas.PlayAreaCompleted(); };
    steps.PlayEpisodeCompleted = [&areas] { return areas.PlayEpisodeCompleted(); };
    steps.PlayChampionUnlocked = [&areas] { return areas.PlayChampionUnlocked(); };

    auto& chest = OnPages<ChestManager>(pages);
    steps.OpenChest = [&chest] { return chest.OpenChest(); };
    steps.PlayChangePanel = [&chest] { return chest.PlayChangePanel(); };

    auto& madness = OnPages<MadnessController>(pages);
    steps.SetMadnessPanel = [&madness] { madness.SetPanel().Forget(); };
    steps.PlayMadnessPrize = [&madness] { return madness.PlayPrizeUnlocked(); };

    auto& powerUpGifts = menu.Get<Meta::TutorialManager>();
    steps.GiftPowerUp = [&powerUpGifts] { return powerUpGifts.GiftPowerUp(); };
}

// They stand beside the scenes, which are too large to be searched before every step of the menu.
static bool ShowsNetworkDialog(SceneObject& root)
{
    return std::ranges::any_of(root.Children(),
        [](const SceneObject* child) { return child->Find<ConnectingDialog>() || child->Find<ConnectFailDialog>(); });
}

static void AddTutorialSteps(MenuSteps& steps, Scope& menu, SceneObject& pages)
{
    const std::vector<TutorialLogic*> tutorials = pages.AllInChildren<TutorialLogic>();
    for (TutorialLogic* tutorial : tutorials)
        steps.Tutorials.push_back([tutorial] { return tutorial->ExecuteLogic(); });
    steps.IsPlayerBusy = [tutorials, &roots = menu.Get<SceneRoots>(), &tree = menu.Get<SceneTree>(),
                             &state = menu.Get<MenuState>()] {
        return state.ActiveTab != HomeTabIndex || roots.Menu->ShowsDialog() || ShowsNetworkDialog(tree.Root()) ||
               std::ranges::any_of(tutorials, &TutorialLogic::IsRunning);
    };
}

static void AddTournamentSteps(MenuSteps& steps, SceneObject& pages)
{
    auto& levelTournament = OnPages<LevelTournamentController>(pages);
    steps.OpenLevelTournament = [&levelTournament] { return levelTournament.AutoOpenDialog(); };
    steps.OpenLevelTournamentReward = [&levelTournament] { return levelTournament.AutoOpenRewardDialog(); };
    auto& teamChest = OnPages<InTeamTournamentController>(pages);
    steps.OpenInTeamTournament = [&teamChest] { return teamChest.AutoOpenDialog(); };
    auto& teamBattle = OnPages<TeamsTournamentController>(pages);
    steps.OpenTeamsTournament = [&teamBattle] { return teamBattle.AutoOpenDialog(); };
}

static void AddDialogSteps(MenuSteps& steps, Scope& menu, SceneObject& pages)
{
    auto& dailyReward = OnPages<DailyRewardManager>(pages);
    steps.AwaitLoginEvents = [&dailyReward] { return dailyReward.WaitWhileJoining(); };
    steps.OpenDailyReward = [&dailyReward] { return dailyReward.AutoOpenDialog(); };

    AddTournamentSteps(steps, pages);

    auto& pass = OnPages<ZestlePassController>(pages);
    steps.OpenZestlePassReward = [&pass] { return pass.AutoOpenRewardDialog(); };

    auto& rateUs = menu.Get<RateUsController>();
    steps.AskForRating = [&rateUs, &results = menu.Get<LevelResults>()] { return rateUs.ExecuteTask(results.Win); };
}

MenuSteps FindMenuSteps(Scope& menu, SceneObject& pages)
{
    MenuSteps steps;
    AddHomeSteps(steps, menu, pages);
    AddRewardSteps(steps, menu, pages);
    AddTutorialSteps(steps, menu, pages);
    AddDialogSteps(steps, menu, pages);
    return steps;
}
