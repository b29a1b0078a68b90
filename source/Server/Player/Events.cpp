#include "Server/Player/Events.h"
#include "Framework/Events/EventRules.h"
#include "Server/Player/Wallets.h"

namespace Server::Events
{
// The caller's events out of the database.
class StoredEvents : public UserEventList
{
public:
    explicit StoredEvents(Call& call) : _call(call)
    {
        std::string record = call.Db.Text("SELECT record FROM events WHERE player = ?1", call.Player);
        if (!record.empty()) FromJson<UserEventList>(*this, std::string_view(record));
    }

    EventRules Rules(int64_t midnight = 0)
    {
        return {_call.Defs.EventsAt(_call.MadeAt()), *this, _call.MadeAt(), midnight};
    }
    EventRules::Pay Payment()
    {
        return [this](const std::vector<BankItem>& price) { Wallets::Take(_call, _call.Player, price); };
    }
    void Save()
    {
        _call.Db.Run("INSERT OR REPLACE INTO events VALUES (?1, ?2)", _call.Player, ToJson<UserEventList>(*this));
    }

    // Only for showing: the stored one stays, since a claim made offline in its time may still arrive. One whose
    // prize waits is still shown, so that the game claims it.
    void HideEnded()
    {
        std::vector<std::string> ended;
        for (const auto& [id, event] : ActiveEvents)
            if (event.EndTs <= _call.Now && !event.HasUnclaimedMission()) ended.push_back(id);
        for (const std::string& id : ended) DeleteUserEvent(id);
    }

    std::string SaveAndGrant(const EventRules::Prizes& prizes)
    {
        Save();
        for (const PendingPrizeDTO& prize : prizes) Wallets::Grant(_call, _call.Player, prize.Prize.Rewards);
        return ToJson(prizes);
    }

private:
    Call& _call;
};

std::string GetAll(Call& call)
{
    StoredEvents events(call);
    events.HideEnded();
    return ToJson<UserEventList>(events);
}

std::string GetJoinable(Call& call)
{
    StoredEvents events(call);
    events.HideEnded();
    return ToJson(events.Rules().Joinable());
}

std::string Join(Call& call)
{
    auto request = call.Read<JoinDTO>();
    StoredEvents events(call);
    events.Rules(request.MidNightTs).Join(request, events.Payment());
    events.Save();
    return {};
}

std::string Claim(Call& call)
{
    auto request = call.Read<ClaimDTO>();
    StoredEvents events(call);
    return events.SaveAndGrant(events.Rules(request.MidNightTs).Claim(request));
}

std::string Skip(Call& call)
{
    auto request = call.Read<SkipEventDTO>();
    StoredEvents events(call);
    return events.SaveAndGrant(events.Rules(request.MidNightTs).Skip(request, events.Payment()));
}

std::string GetPendingPrizes(Call&) { return "[]"; }

std::string ClaimPendingPrizes(Call& call)
{
    call.Read<std::vector<std::string>>();
    return {};
}

void AddRecord(Call& call, const std::vector<BankItem>& record)
{
    StoredEvents events(call);
    if (events.ActiveEvents.empty()) return;
    events.Rules().AddRecords(record);
    events.Save();
}
}  // namespace Server::Events
