#pragma once
#include "Server/Calls/Call.h"

namespace Server
{
// Refuses what one network has done so often in the last hour, or counts it: else one stranger could use up what is
// there for everybody. Inside the game nothing is refused.
void LimitPerHour(Call& call, std::string_view deed, int64_t most);
}  // namespace Server
