#include "Common/Analytics/AuthoredRemoteValues.h"
#include "Engine/Data/Assets.h"
#include "Engine/Tasks/Waits.h"
#include <algorithm>

Task<std::optional<Json>> AuthoredRemoteValues::Fetch()
{
    co_await NextFrame(Life());
    co_return _assets->ReadJson("settings/remote-values");
}
