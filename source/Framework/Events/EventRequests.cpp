#include "Framework/Events/EventRequests.h"
#include "Framework/Utility/MidnightUtility.h"

JoinDTO::JoinDTO(const Clock& clock, int64_t serverNowTime)
    : MidNightTs(MidnightUtility::GetMidNight(clock, serverNowTime))
{}
JoinDTO::JoinDTO(std::string id, std::optional<std::string> aliasId, const Clock& clock, int64_t serverNowTime)
    : Id(std::move(id)), AliasId(std::move(aliasId)), MidNightTs(MidnightUtility::GetMidNight(clock, serverNowTime))
{}

void ActiveEventsDTO::Fields(FieldList& f) { f("Events", Events); }
void JoinDTO::Fields(FieldList& f) { f("Id", Id)("AliasId", AliasId)("MidNightTs", MidNightTs); }
void ClaimDTO::Fields(FieldList& f) { f("EventId", EventId)("MissionId", MissionId)("MidNightTs", MidNightTs); }
void SkipEventDTO::Fields(FieldList& f)
{
    f("EventId", EventId)("LevelIndex", LevelIndex)("MissionId", MissionId)("MidNightTs", MidNightTs);
}
