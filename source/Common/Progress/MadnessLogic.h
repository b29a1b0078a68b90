#pragma once
#include "Engine/Base/Object.h"
#include "Engine/Services/Service.h"
#include "Framework/Events/EventDef.h"

class PlayerPrefsPro;
struct IOnlineTime;

// Which of the two timed collection events is running. It only reads: joining and claiming are the events' own.
class MadnessLogic : public Object, public IStart
{
public:
    static constexpr int UnlockLevel = 28;
    static constexpr const char* PropellerMadnessId = "PropellerMadness";
    static constexpr const char* BookOfTreasureId = "BookOfTreasure";
    static constexpr const char* UnlockedKey = "MadnessUnlocked";  // a preference: the star chest has made room

    // At the unlock level itself the star chest opens once more, before the events' panel takes its place.
    static bool HasReplacedStarChest(int level, const PlayerPrefsPro& preferences);

    void Initialize();  // takes the definitions that the game came with, and keeps them for the run
    std::optional<std::string> GetActiveEvent();
    bool IsPropellerMadnessActive() { return GetActiveEvent() == PropellerMadnessId; }
    bool IsBookOfTreasureActive() { return GetActiveEvent() == BookOfTreasureId; }

private:
    void Start() override { Initialize(); }

    Service<const EventDefList> _eventDefList;
    Service<const IOnlineTime> _onlineTime;
    std::optional<EventDef> _propellerMadnessEvent, _bookOfTreasureEvent;
};
