#include "Meta/Daily/Daily.h"

#include "Engine/Scene/ComponentTypes.h"
#include "Framework/Offline/OfflineEvents.h"
#include "Meta/Daily/DailyButton.h"
#include "Meta/Daily/DailyRewardDialog.h"
#include "Meta/Daily/DailyRewardManager.h"
#include "Meta/Daily/LoginEvents.h"
#include "Meta/Daily/MonthlyGiftItem.h"
#include "Meta/Daily/MonthlyRewardPanel.h"

static void AddDailyComponents(ComponentTypes& types)
{
    types.Add<DailyButton>();
    types.Add<DailyRewardDialog>();
    types.Add<DailyRewardManager>();
    types.Add<MonthlyGiftItem>();
    types.Add<MonthlyRewardPanel>();
}

const Feature DailyFeature{
    .AddComponents = AddDailyComponents,
    .AddToProject = [](Scope& project) { project.Add<LoginEvents>().SetQueue(project.Find<OfflineEvents>()); },
    .AddToMenu = [](Scope& menu,
                     SceneObject& dialogs) { BindTemplateAsync<DailyRewardDialog>(menu, "daily/dialog", dialogs); },
};
