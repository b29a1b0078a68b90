#include "Common/Progress/MadnessLogic.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/PlayerPrefsPro.h"

bool MadnessLogic::HasReplacedStarChest(int level, const PlayerPrefsPro& preferences)
{
    return level > UnlockLevel || (level == UnlockLevel && preferences.HasKey(UnlockedKey));
}

void MadnessLogic::Initialize()
{
    if (const EventDef* def = _eventDefList->Get(PropellerMadnessId)) _propellerMadnessEvent = *def;
    if (const EventDef* def = _eventDefList->Get(BookOfTreasureId)) _bookOfTreasureEvent = *def;
}

std::optional<std::string> MadnessLogic::GetActiveEvent()
{
    if (!_propellerMadnessEvent || !_bookOfTreasureEvent) return std::nullopt;
    const int64_t now = _onlineTime->UtcNowOffset();
    _propellerMadnessEvent->UpdateEventTime(now);
    _bookOfTreasureEvent->UpdateEventTime(now);
    if (_propellerMadnessEvent->IsActive(now)) return PropellerMadnessId;
    if (_bookOfTreasureEvent->IsActive(now)) return BookOfTreasureId;
    return std::nullopt;
}
