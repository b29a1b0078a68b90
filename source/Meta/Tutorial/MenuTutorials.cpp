#include "Meta/Tutorial/MenuTutorials.h"

#include "Engine/Scene/ComponentTypes.h"
#include "Meta/Tutorial/AccountTutorials.h"
#include "Meta/Tutorial/DeviceTutorials.h"
#include "Meta/Tutorial/TaskTutorials.h"

static void AddMenuTutorialComponents(ComponentTypes& types)
{
    types.Add<MenuTutorial, TutorialLogic>();

    types.Add<DeviceTutorial, MenuTutorial>();
    types.Add<Champion_TLogic, DeviceTutorial>();
    types.Add<Chest_TLogic, DeviceTutorial>();
    types.Add<DailyRewardTLogic, DeviceTutorial>();
    types.Add<Madness_TLogic, DeviceTutorial>();
    types.Add<PlayButton_TLogic, DeviceTutorial>();
    types.Add<PlayButton2_TLogic, DeviceTutorial>();
    types.Add<SeabirdGift_TLogic, DeviceTutorial>();
    types.Add<Team_TLogic, DeviceTutorial>();
    types.Add<Tournament_TLogic, DeviceTutorial>();

    types.Add<AccountTutorial, MenuTutorial>();
    types.Add<InTeamTournament_TLogic, AccountTutorial>();
    types.Add<TeamTournament_TLogic, AccountTutorial>();
    types.Add<ZestlePass_TLogic, AccountTutorial>();

    types.Add<TaskTutorial, MenuTutorial>();
    types.Add<TaskButton_TLogic, TaskTutorial>();
    types.Add<TaskDialog_TLogic, TaskTutorial>();
}

const Feature MenuTutorialsFeature{.AddComponents = AddMenuTutorialComponents};
