#pragma once
#include "Framework/Bank/BankItem.h"
#include "Framework/SDictionary.h"
#include "Framework/Storage/OnlineStorageObject.h"
#include <optional>

enum class AutoStartInterval { Daily, Weekly, Monthly };
const NameTable& NamesOf(AutoStartInterval);

struct EventMissionDef
{
    std::string Id, Title, Description;
    std::string Collectible;  // what is counted
    int32_t Count = 0;        // how much is needed
    std::vector<BankItem> Rewards;
    bool Skippable = false;
    BankItem SkipPrice;
    void Fields(FieldList& f);
};

struct EventLevelDef
{
    std::string Id, Title, Description;
    std::vector<EventMissionDef> Missions;
    std::vector<BankItem> Rewards;
    int32_t TimeoutDuration = 0;  // seconds until progress counts

    const EventMissionDef* GetMission(std::string_view id) const;
    void Fields(FieldList& f);
};

// A timed event as the server defines it. Times are Unix seconds.
class EventDef
{
public:
    std::string Id;
    std::optional<std::string> AliasId;  // shared by events that differ in their prizes only
    std::string Title, Description;
    int64_t StartTs = 0, EndTs = 0;  // the end is no longer part of it
    bool AutoStart = false;          // starts again when it has ended
    int32_t JoinLimitNum = 1;        // −1 is no limit
    ::AutoStartInterval AutoStartInterval = ::AutoStartInterval::Daily;
    std::vector<BankItem> EntryFee;
    std::vector<EventLevelDef> Levels;
    std::vector<BankItem> Rewards;
    bool DailyLevel = false;  // after the first, each level lasts until midnight

    int LevelCount() const { return int(Levels.size()); }
    const EventLevelDef* GetLevel(int levelIndex) const;
    const EventLevelDef* GetLevel(std::string_view levelId) const { return GetLevel(GetLevelIndex(levelId)); }
    int GetLevelIndex(std::string_view levelId) const;  // −1 when absent
    bool IsActive(int64_t ts) const { return StartTs <= ts && ts < EndTs; }
    bool HasReward() const;
    bool IsValid() const { return !Id.empty() && StartTs && EndTs && !Levels.empty() && HasReward(); }
    void UpdateEventTime(int64_t nowTs);  // moves one that starts again to the window that is on, or to the next
    void Fields(FieldList& f);

private:
    std::optional<int64_t> _firstEndTs;  // of the authored window, once it has been moved; kept with the definition
};

class EventDefList : public DefinitionObject
{
public:
    SDictionary<std::string, EventDef> Events;

    const EventDef* Get(std::string_view id) const;
    std::string DefinitionId() const override { return "event_defs"; }
    void Fields(FieldList& f) override;
};

// An authored episode, whose missions are described like an event's.
class EpisodeDef
{
public:
    const EventDef& Get() const { return _eventDef; }
    void Fields(FieldList& f);

private:
    EventDef _eventDef;
};
