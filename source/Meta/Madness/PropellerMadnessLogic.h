#pragma once
#include "Common/Progress/MadnessLogic.h"
#include "Engine/Services/Topic.h"
#include "Framework/Storage/StorageTopics.h"
#include "Meta/Madness/MadnessEventLogic.h"

class EventManager;

class PropellerMadnessLogic : public MadnessEventLogic
{
public:
    PropellerMadnessLogic(
        EventManager& events, EventDefList& defs, const IOnlineTime& time, Topic<DoneOnlineObjectLoad>& loaded)
        : MadnessEventLogic(MadnessLogic::PropellerMadnessId, events, defs, time, loaded)
    {}
};
