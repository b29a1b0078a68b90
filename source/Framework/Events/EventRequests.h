#pragma once
#include "Framework/Events/EventDef.h"

class Clock;

// What the event operations of the server take and answer. In requests an unset text is null; the time is that of the
// coming midnight, when a daily level ends.

struct ActiveEventsDTO
{
    std::vector<EventDef> Events;
    void Fields(FieldList& f);
};

struct JoinDTO
{
    std::optional<std::string> Id, AliasId;
    int64_t MidNightTs = 0;

    JoinDTO() = default;
    JoinDTO(const Clock& clock, int64_t serverNowTime);  // the clock gives the time zone
    JoinDTO(std::string id, const Clock& clock, int64_t serverNowTime) : JoinDTO(id, id, clock, serverNowTime) {}
    JoinDTO(std::string id, std::optional<std::string> aliasId, const Clock& clock, int64_t serverNowTime);
    void Fields(FieldList& f);
};

struct ClaimDTO
{
    std::optional<std::string> EventId, MissionId;
    int64_t MidNightTs = 0;
    void Fields(FieldList& f);
};

struct SkipEventDTO
{
    std::optional<std::string> EventId;
    int32_t LevelIndex = 0;
    std::optional<std::string> MissionId;
    int64_t MidNightTs = 0;
    void Fields(FieldList& f);
};
