#pragma once
#include "Framework/ABTest/ABTests.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Events/EventDef.h"
#include "Framework/Exchanges/Exchanges.h"
#include "Framework/Inventory/UserInventory.h"
#include "Framework/Storage/LevelDef.h"
#include "Framework/Storage/TempDef.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Server/Competition/Calendar.h"
#include <map>

namespace Server
{
// assets/definitions, read once: as records for the server's own rules, and as the answers that the game gets.
class Definitions
{
public:
    explicit Definitions(const Assets& assets);

    BankDef Bank;
    GiftRules Gifts;
    DonationRules Donations;
    InventoryDef Inventory;
    ABTestList Tests;
    LevelDef Levels;
    LevelTournamentDef LevelTournament;
    InTeamTournamentDef TeamChest;
    TeamsTournamentDef TeamBattle;
    RoyalLeagueDef League;
    Calendar Periods;

    EventDefList& EventsAt(int64_t now);  // weekly events get the period that holds that time

    bool Has(std::string_view id) const { return _served.contains(id); }
    bool IsClock(std::string_view id) const { return Has(id) && !_served.find(id)->second.IsCompressed; }
    const std::string& Answer(std::string_view id, int64_t now);

private:
    struct Served
    {
        std::string Value;  // JSON, until the answer is made
        bool IsCompressed = true;
        std::string Answer;  // made when first asked for
    };
    template <class Def> void Load(const Assets& assets, Def&& def);
    void LoadClock(const Assets& assets, const std::string& id);

    EventDefList _events;
    bool _haveEventsMoved = false;  // since their answer was made
    std::map<std::string, Served, std::less<>> _served;
};
}  // namespace Server
