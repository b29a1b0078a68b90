#include "Meta/Tutorial/MenuTutorials.h"

#include "Engine/Scene/ComponentTypes.h"
#include "Meta/Tutorial/AccountTutorials.h"
#include "Meta/Tutorial/DeviceTutorials.h"
#include "Meta/Tutorial/TaskTutorials.h"

static void AddMenuTutorialComponents(ComponentTypes& types)
{
    types.Add<Champion_TLogic>();
    types.Add<Chest_TLogic>();
    types.Add<DailyRewardTLogic>();
    types.Add<Madness_TLogic>();
    types.Add<PlayButton_TLogic>();
    types.Add<PlayButton2_TLogic>();
    types.Add<SeabirdGift_TLogic>();
    types.Add<Team_TLogic>();
    types.Add<Tournament_TLogic>();

    types.Add<InTeamTournament_TLogic>();
    types.Add<TeamTournament_TLogic>();
    types.Add<ZestlePass_TLogic>();

    types.Add<TaskButton_TLogic>();
    types.Add<TaskDialog_TLogic>();
}

const Feature MenuTutorialsFeature{.AddComponents = AddMenuTutorialComponents};
