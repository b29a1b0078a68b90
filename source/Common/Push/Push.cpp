#include "Common/Push/Push.h"
#include "Common/Push/DevicePushManager.h"
#include "Common/Push/LocalPushManager.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Scope.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Events/UserEventList.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Tournament/TournamentTimes.h"
#include "Framework/Utility/PlayerPrefsPro.h"

static void AddPush(Scope& project)
{
    auto& defs = project.Get<NotificationDefs>();
    auto& backEnd = project.Add<DevicePushManager, IPushManager>(defs, project.Get<Files>(), project.Get<Clock>());
    project.Add<LocalPushManager>(defs, project.Get<UserWallet>(), project.Get<UserEventList>(), backEnd,
        project.Get<DynamicTexts>(), project.Get<TournamentTime>(), project.Get<IOnlineTime>(),
        project.Get<InTeamTournamentTime>(), project.Get<TeamsTournamentTime>(), project.Get<PlayerPrefsPro>(),
        project.Get<Clock>());

    auto tell = [&backEnd](const auto&) { backEnd.OnApplicationQuit(); };
    project.Get<Topic<AppQuitting>>().Subscribe(backEnd.Life(), tell);
    project.Get<Topic<AppPaused>>().Subscribe(backEnd.Life(), tell);
    project.Get<Topic<AppResumed>>().Subscribe(backEnd.Life(), tell);
}

const Feature PushFeature{.AddToProject = AddPush};
