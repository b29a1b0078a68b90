#include "Framework/Time/OnlineTime.h"
#include "Engine/Base/Need.h"
#include "Framework/Network/IGameServerConnection.h"

Task<Response> OnlineTime::SyncTime() { return Caught(Need(_connection, "the connection").Rpc("server_ping")); }

// While the request was under way, the device may have slept or its clock been set. Then the date is as old as that,
// and would hide that time has leapt.
void OnlineTime::SetServerTime(std::string_view httpDate, UtcTime askedAt)
{
    if (std::chrono::abs(_clock.Utc() - askedAt) > std::chrono::seconds(Tolerance)) return;
    if (std::optional<UtcTime> server = Clock::ReadHttp(httpDate)) _offset = *server - _clock.Utc();
}
