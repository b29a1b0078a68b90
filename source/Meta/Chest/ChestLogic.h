#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Events/EventManager.h"
#include "Framework/Storage/StorageTopics.h"

// The star chest is an event: to open it is to skip the mission of its current level, for a price in stars.
class ChestLogic : public Object
{
public:
    static constexpr const char* EventId = "Chest";

    ChestLogic();

    const UserEvent* ChestEvent() const { return _eventManager->GetUserEvent(EventId); }
    const EventDef* ChestEventDef() const { return _eventManager->GetEventDef(EventId); }
    int GetRequiredStarCount() const;
    std::vector<BankItem> NextPrizes() const;

    Task<> RegisterInEvent();    // unless the player has joined, or is joining; a failure is only logged
    Task<Response> OpenChest();  // the events service takes the stars and grants the prizes

private:
    Task<> Initialize();
    Task<> Join();

    Service<EventManager> _eventManager;
    Service<IEventsApi> _eventsApi;
    Service<Topic<DoneOnlineObjectLoad>> _loaded;
    Task<> _joining;
};
