#include "Server/Calls/Visitors.h"

namespace Server
{
void LimitPerHour(Call& call, std::string_view deed, int64_t most)
{
    constexpr int64_t Hour = 3600;
    if (call.Network.empty()) return;
    call.Db.Run("CREATE TEMP TABLE IF NOT EXISTS visits (network TEXT, deed TEXT, time INTEGER)");  // never in the file
    call.Db.Run("DELETE FROM visits WHERE time <= ?1", call.Now - Hour);
    const int64_t done =
        call.Db.Number("SELECT count(*) FROM visits WHERE network = ?1 AND deed = ?2", call.Network, deed);
    if (done >= most) throw Refusal(429, Format("too many {0} from this network in this hour", deed));
    call.Db.Run("INSERT INTO visits VALUES (?1, ?2, ?3)", call.Network, deed, call.Now);
}
}  // namespace Server
