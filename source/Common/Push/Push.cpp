#include "Common/Push/Push.h"
#include "Common/Push/DevicePushManager.h"
#include "Common/Push/LocalPushManager.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Scope.h"
#include "Engine/Services/Topic.h"

static void AddPush(Scope& project)
{
    auto& backEnd = project.Add<DevicePushManager, IPushManager>();
    project.Add<LocalPushManager>();

    auto tell = [&backEnd](const auto&) { backEnd.OnApplicationQuit(); };
    project.Get<Topic<AppQuitting>>().Subscribe(backEnd.Life(), tell);
    project.Get<Topic<AppPaused>>().Subscribe(backEnd.Life(), tell);
    project.Get<Topic<AppResumed>>().Subscribe(backEnd.Life(), tell);
}

const Feature PushFeature{.AddToProject = AddPush};
