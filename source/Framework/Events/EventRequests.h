#pragma once
#include "Framework/Events/EventDef.h"
#include <chrono>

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
    explicit JoinDTO(std::chrono::local_seconds timeNow);
    JoinDTO(std::string id, std::chrono::local_seconds serverNowTime) : JoinDTO(id, id, serverNowTime) {}
    JoinDTO(std::string id, std::optional<std::string> aliasId, std::chrono::local_seconds serverNowTime);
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
