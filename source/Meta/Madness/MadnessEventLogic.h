#pragma once
#include "Common/Menu/Latest.h"
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Events/EventDef.h"
#include "Framework/Events/IEventsApi.h"
#include "Framework/Events/UserEventList.h"
#include "Framework/Storage/StorageTopics.h"

class EventManager;
class UnseenPrizes;
struct IOnlineTime;

// Keeps the player's membership of one timed event in step with its window, and claims its prizes.
class MadnessEventLogic : public Object
{
public:
    struct WindowChanged
    {};
    const std::string EventId;
    Topic<WindowChanged> Changed;  // its window has opened or closed while the game runs

    // Joins an open window and forgets a closed one. It runs after loading and whenever the window opens or closes,
    // also during a level. It never fails.
    Task<> Initialize();
    bool JoinLimitReached() const;  // the player has finished the event in this window
    const UserEvent* ChestEvent() const;
    const EventDef* ChestEventDef() const { return _eventDefs->Get(EventId); }

    Task<std::vector<BankItem>> ClaimPrize();  // of every finished level, totalled by id; none when it was refused
    std::vector<BankItem> TakeLatePrizes();    // those that were claimed as the window closed, and are yet to be shown

protected:
    explicit MadnessEventLogic(std::string eventId);

private:
    Task<> FollowWindow(CancelToken token);
    int64_t NextWindowChange(int64_t after) const;
    Task<> RegisterInEvent();
    bool ReturnToWindow(int64_t end);
    Task<> LeaveClosedWindow();
    Task<PrizesResponse> Claim();

    Service<EventManager> _eventManager;
    Service<EventDefList> _eventDefs;
    Service<const IOnlineTime> _onlineTime;
    Service<UnseenPrizes> _unseenPrizes;
    Service<Topic<DoneOnlineObjectLoad>> _loaded;
    Task<> _registering;
    Latest _following;
    std::optional<UserEvent> _left;  // the closed one, which is on again if the clock is set back
    int64_t _refusedUntil = 0;       // the end of the window in which joining was refused
};
