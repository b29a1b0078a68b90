#include "Framework/Time/OnlineTime.h"
#include "Engine/Base/Need.h"
#include "Framework/Network/IGameServerConnection.h"

Task<Response> OnlineTime::SyncTime() { return Caught(Need(_connection, "the connection").Rpc("server_ping")); }

void OnlineTime::SetServerTime(std::string_view httpDate)
{
    if (std::optional<UtcTime> server = Clock::ReadHttp(httpDate)) _offset = *server - _clock.Utc();
}
