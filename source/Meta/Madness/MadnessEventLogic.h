#pragma once
#include "Common/Progress/MadnessLogic.h"
#include "Engine/Services/Topic.h"
#include "Framework/Storage/StorageTopics.h"

class EventManager;
struct UserEvent;

// Keeps the player's membership of one timed event in step with its window, and claims its prizes.
class MadnessEventLogic : public Object
{
public:
    const std::string EventId;

    // Joins an open window and forgets a closed one. It runs after loading; await it again before showing the event,
    // since windows open and close while the game runs. It never fails.
    Task<> Initialize();
    bool JoinLimitReached() const;  // the player has finished the event in this window
    const UserEvent* ChestEvent() const;
    const EventDef* ChestEventDef() const { return _eventDefs.Get(EventId); }

    Task<std::vector<BankItem>> ClaimPrize();  // of every finished level, totalled by id; none when it was refused

protected:
    MadnessEventLogic(std::string eventId, EventManager& eventManager, EventDefList& eventDefs,
        const IOnlineTime& onlineTime, Topic<DoneOnlineObjectLoad>& loaded);

private:
    Task<> RegisterInEvent();

    EventManager& _eventManager;
    EventDefList& _eventDefs;
    const IOnlineTime& _onlineTime;
    Task<> _registering;
    int64_t _refusedUntil = 0;  // the end of the window in which joining was refused
};

class PropellerMadnessLogic : public MadnessEventLogic
{
public:
    PropellerMadnessLogic(
        EventManager& events, EventDefList& defs, const IOnlineTime& time, Topic<DoneOnlineObjectLoad>& loaded)
        : MadnessEventLogic(MadnessLogic::PropellerMadnessId, events, defs, time, loaded)
    {}
};

class BookOfTreasureLogic : public MadnessEventLogic
{
public:
    BookOfTreasureLogic(
        EventManager& events, EventDefList& defs, const IOnlineTime& time, Topic<DoneOnlineObjectLoad>& loaded)
        : MadnessEventLogic(MadnessLogic::BookOfTreasureId, events, defs, time, loaded)
    {}
};
