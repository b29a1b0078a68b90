#pragma once
#include "Framework/Bank/RuleViolation.h"
#include "Framework/Events/EventRequests.h"
#include "Framework/Events/UserEventList.h"
#include "Framework/Prize/PendingPrizeDTO.h"
#include <functional>
#include <span>

// What happens to one player's events at one moment. The game applies these rules at once and the server applies them
// again later. What they refuse throws RuleViolation and changes nothing. Whoever calls grants the prizes.
class EventRules
{
public:
    using Prizes = std::vector<PendingPrizeDTO>;
    using Pay = std::function<void(const std::vector<BankItem>& price)>;  // throws when the player cannot

    // Unix seconds: now by the server's clock, and the player's coming midnight, when a daily level unlocks. The
    // definitions of events that start again by themselves are moved on to their current period.
    EventRules(EventDefList& definitions, UserEventList& events, int64_t now, int64_t midnight)
        : _definitions(definitions), _events(events), _now(now), _midnight(midnight)
    {}

    ActiveEventsDTO Joinable();
    void Join(const JoinDTO& dto, const Pay& pay);
    Prizes Claim(const ClaimDTO& dto);  // without a mission: every finished one of the current level
    Prizes Skip(const SkipEventDTO& dto, const Pay& pay);
    void AddRecords(std::span<const BankItem> items);

private:
    EventDef& DefinitionOf(const std::string& eventId);
    bool IsJoinLimitReached(const EventDef& def) const;
    UserEvent NewUserEvent(const EventDef& def) const;

    // Claims work on a copy of the event, which Store puts back once nothing can fail any more.
    Prizes ClaimLevels(UserEvent& event, const EventDef& def, const std::string& missionId) const;
    void GoToNextLevel(UserEvent& event, const EventDef& def, Prizes& prizes) const;
    bool IsLocked(const UserEvent& event, const EventDef& def) const;
    void AddRecords(UserEvent& event, const EventDef& def, std::span<const BankItem> items) const;
    void Store(const std::string& eventId, UserEvent event, const EventDef& def);

    EventDefList& _definitions;
    UserEventList& _events;
    int64_t _now, _midnight;
};
