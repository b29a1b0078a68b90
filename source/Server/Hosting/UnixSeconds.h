#pragma once
#include "Engine/Base/Clock.h"

namespace Server
{
inline int64_t UnixSeconds(const Clock& clock)
{
    return std::chrono::floor<std::chrono::seconds>(clock.Utc()).time_since_epoch().count();
}
}  // namespace Server
