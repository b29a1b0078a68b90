#include "Framework/Events/EventDef.h"
#include "Engine/Data/EnumTable.h"
#include "Framework/Storage/Period.h"

const NameTable& NamesOf(AutoStartInterval) { return EnumTable<AutoStartInterval>(); }

void EventMissionDef::Fields(FieldList& f)
{
    f("Id", Id)("Title", Title)("Description", Description)("Collectible", Collectible)("Count", Count);
    f("Rewards", Rewards)("Skippable", Skippable)("SkipPrice", SkipPrice);
}
void EventLevelDef::Fields(FieldList& f)
{
    f("Id", Id)("Title", Title)("Description", Description)("Missions", Missions)("Rewards", Rewards);
    f("TimeoutDuration", TimeoutDuration);
}
void EventDef::Fields(FieldList& f)
{
    f("Id", Id)("AliasId", AliasId)("Title", Title)("Description", Description)("StartTs", StartTs)("EndTs", EndTs);
    f("AutoStart", AutoStart)("JoinLimitNum", JoinLimitNum);
    f("AutoStartInterval", AutoStartInterval)("EntryFee", EntryFee);
    f("Levels", Levels)("Rewards", Rewards)("DailyLevel", DailyLevel)("LevelCount", LevelCount());
    f("FirstEndTs", _firstEndTs, SkipNull);
}
void EventDefList::Fields(FieldList& f) { f("Events", Events, Replace); }
void EpisodeDef::Fields(FieldList& f) { f("_eventDef", _eventDef); }

const EventMissionDef* EventLevelDef::GetMission(std::string_view id) const
{
    for (const EventMissionDef& mission : Missions)
        if (mission.Id == id) return &mission;
    return nullptr;
}

const EventLevelDef* EventDef::GetLevel(int levelIndex) const
{
    return levelIndex >= 0 && levelIndex < LevelCount() ? &Levels[levelIndex] : nullptr;
}

int EventDef::GetLevelIndex(std::string_view levelId) const
{
    for (int i = 0; i < LevelCount(); ++i)
        if (Levels[i].Id == levelId) return i;
    return -1;
}

bool EventDef::HasReward() const
{
    if (!Rewards.empty()) return true;
    for (const EventLevelDef& level : Levels)
    {
        if (!level.Rewards.empty()) return true;
        for (const EventMissionDef& mission : level.Missions)
            if (!mission.Rewards.empty()) return true;
    }
    return false;
}

// Counted from the first window, since the clock may have been set back.
void EventDef::UpdateEventTime(int64_t nowTs)
{
    if (!AutoStart) return;
    int64_t interval = 0;
    switch (AutoStartInterval)
    {
    case ::AutoStartInterval::Daily: interval = Day; break;
    case ::AutoStartInterval::Weekly: interval = Week; break;
    case ::AutoStartInterval::Monthly: interval = 30 * Day; break;
    }
    if (!interval) return;
    if (!_firstEndTs) _firstEndTs = EndTs;
    int64_t end = NextAfter(*_firstEndTs, nowTs - 1, interval);  // an end at this very moment may stay
    StartTs = AddCapped(StartTs, int64_t(uint64_t(end) - uint64_t(EndTs)));
    EndTs = end;
}

const EventDef* EventDefList::Get(std::string_view id) const
{
    auto found = Events.find(id);
    return found == Events.end() ? nullptr : &found->second;
}
