#include "Server/Calls/Definitions.h"
#include "Engine/Data/Assets.h"
#include "Framework/Notification/NotificationDef.h"
#include "Framework/Storage/ZestlePassData.h"
#include "Framework/Store/StoreDef.h"
#include "Framework/Utility/GZip.h"
#include "Framework/Utility/LastLevel.h"
#include "Server/Calls/Secrets.h"

namespace Server
{
template <class Def> void Definitions::Load(const Assets& assets, Def&& def)
{
    std::string address = "definitions/" + def.DefinitionId();
    FromJson(def, WithLastLevel(assets.ReadJson(address), assets), Reading(address + ".json", true));
    _served[def.DefinitionId()].Value = ToJson(def);
}

// A clock travels like a player's document. The game's own copy has number 0, so the server's wins.
void Definitions::LoadClock(const Assets& assets, const std::string& id)
{
    Json clock = WithLastLevel(assets.ReadJson("definitions/" + id), assets);
    if (!clock.Find("VersionNo")) clock["VersionNo"] = 1;
    _served[id] = {.Value = clock.Text(), .IsCompressed = false};
}

Definitions::Definitions(const Assets& assets) : Periods(assets)
{
    auto load = [&](auto&&... defs) { (Load(assets, defs), ...); };
    load(Bank, _events, Gifts, Donations, Inventory, Tests, Levels, LevelTournament, TeamChest, TeamBattle, League);
    load(ZestlePassDef(), StoreDefA(), StoreDefB(), TempDef());
    load(NotificationDefA(), NotificationDefB(), NotificationDefDefault());
    for (auto id : {"tournament_time", "in_team_tournament_time", "teams_tournament_time", "royal_league_time"})
        LoadClock(assets, id);
}

EventDefList& Definitions::EventsAt(int64_t now)
{
    for (auto& [id, event] : _events.Events)
    {
        const int64_t endSoFar = event.EndTs;
        event.UpdateEventTime(now);
        if (event.EndTs != endSoFar) _haveEventsMoved = true;
    }
    return _events;
}

const std::string& Definitions::Answer(std::string_view id, int64_t now)
{
    Served& served = _served.find(id)->second;
    if (id == _events.DefinitionId())
    {
        EventsAt(now);
        if (std::exchange(_haveEventsMoved, false)) served = {.Value = ToJson(_events)};
    }
    if (served.Answer.empty())
    {
        const std::string value = std::exchange(served.Value, {});
        const std::string text = R"({"Value":)" + value + R"(,"Version":")" + HashOf(value).substr(0, 16) + "\"}";
        served.Answer = served.IsCompressed ? GZip::Zip(text) : text;
    }
    return served.Answer;
}
}  // namespace Server
