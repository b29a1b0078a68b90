#include "Framework/Events/EventRules.h"
#include "Framework/Utility/AddCapped.h"
#include <algorithm>

namespace
{
constexpr int32_t NoJoinLimit = -1;

void AddPrize(EventRules::Prizes& prizes, std::vector<BankItem> rewards)
{
    prizes.push_back({"offline", {std::move(rewards)}});
}

std::vector<UserMission> MissionsOf(const EventLevelDef& level)
{
    std::vector<UserMission> missions;
    for (const EventMissionDef& mission : level.Missions)
        missions.push_back({.Id = mission.Id,
            .Collectible = mission.Collectible,
            .RequiredCount = mission.Count,
            .Rewards = mission.Rewards});
    return missions;
}

void ClaimIfDone(UserMission& mission, EventRules::Prizes& prizes)
{
    if (!mission.IsDone()) return;
    if (mission.IsClaimed) throw RuleViolation("mission already claimed");
    mission.IsClaimed = true;
    if (!mission.Rewards.empty()) AddPrize(prizes, mission.Rewards);
}

void ClaimMissions(UserEvent& event, const EventDef& def, const std::string& missionId, EventRules::Prizes& prizes)
{
    const EventLevelDef* level = def.GetLevel(event.CurrentLevelIndex);
    if (!level) throw RuleViolation("level is completed");
    if (missionId.empty())
    {
        for (UserMission& mission : event.Missions) ClaimIfDone(mission, prizes);
        return;
    }
    UserMission* mission = event.FindMission(missionId);
    if (!mission) throw RuleViolation("mission not found");
    ClaimIfDone(*mission, prizes);
}

std::vector<BankItem> SurplusOf(const UserEvent& event)
{
    std::vector<BankItem> surplus;
    for (const UserMission& mission : event.Missions)
        if (mission.ExtraProgress() > 0)
            surplus.push_back({mission.Collectible, int32_t(std::min<int64_t>(mission.ExtraProgress(), INT32_MAX))});
    return surplus;
}
}  // namespace

EventDef& EventRules::DefinitionOf(const std::string& eventId)
{
    auto found = _definitions.Events.find(eventId);
    if (found == _definitions.Events.end()) throw RuleViolation("Event " + eventId + " not found");
    return found->second;
}

// ---- joining ----

bool EventRules::IsJoinLimitReached(const EventDef& def) const
{
    if (def.JoinLimitNum == NoJoinLimit) return false;
    const std::vector<int64_t> times = _events.EventJoinTimes.Or(def.Id, {});
    return std::ranges::count_if(times, [&](int64_t time) { return time >= def.StartTs; }) >= def.JoinLimitNum;
}

ActiveEventsDTO EventRules::Joinable()
{
    ActiveEventsDTO joinable;
    for (auto& [id, def] : _definitions.Events)
    {
        def.UpdateEventTime(_now);
        if (def.IsActive(_now) && !_events.GetActive(def.Id) && !IsJoinLimitReached(def))
            joinable.Events.push_back(def);
    }
    return joinable;
}

void EventRules::Join(const JoinDTO& dto, const Pay& pay)
{
    const std::string id = dto.Id.value_or("");
    EventDef& def = DefinitionOf(id);
    def.UpdateEventTime(_now);
    // One that was joined in a later window, before the clock was set back, gives way like one of an earlier window.
    if (const UserEvent* joined = _events.GetActive(id);
        joined && joined->ActivationTs >= def.StartTs && (!def.AutoStart || joined->ActivationTs <= def.EndTs))
        throw RuleViolation("already joined event {id");
    if (IsJoinLimitReached(def)) throw RuleViolation("Join limit reached");
    if (def.Levels.empty()) throw RuleViolation("Level not found");
    if (!def.EntryFee.empty()) pay(def.EntryFee);

    UserEvent event = NewUserEvent(def);
    const std::string alias = dto.AliasId.value_or("");
    const bool isNotFirstTime = std::ranges::any_of(_events.EventJoinTimes, [&](const auto& finished) {
        const EventDef* variant = _definitions.Get(finished.first);
        return finished.first == alias || (variant && variant->AliasId == alias);
    });
    if (isNotFirstTime && def.DailyLevel) event.TimeoutTs = dto.MidNightTs;  // today's reward was the last one's
    _events.DeleteUserEvent(id);
    _events.ActiveEvents.Add(id, std::move(event));
}

UserEvent EventRules::NewUserEvent(const EventDef& def) const
{
    const EventLevelDef& first = def.Levels.front();
    return {.Id = def.Id,
        .AliasId = def.AliasId,
        .EndTs = def.EndTs,
        .Missions = MissionsOf(first),
        .ActivationTs = _now,
        .TimeoutTs = AddCapped(_now, first.TimeoutDuration),
        .LevelRewards = first.Rewards,
        .EventRewards = def.Rewards};
}

// ---- claiming ----

EventRules::Prizes EventRules::Claim(const ClaimDTO& dto)
{
    const std::string id = dto.EventId.value_or("");
    const UserEvent* joined = _events.GetActive(id);
    if (!joined) throw RuleViolation("event not found");
    const EventDef& def = DefinitionOf(id);

    UserEvent event = *joined;
    Prizes prizes = ClaimLevels(event, def, dto.MissionId.value_or(""));
    Store(id, std::move(event), def);
    return prizes;
}

EventRules::Prizes EventRules::Skip(const SkipEventDTO& dto, const Pay& pay)
{
    const std::string id = dto.EventId.value_or(""), missionId = dto.MissionId.value_or("");
    const EventDef& def = DefinitionOf(id);
    const EventLevelDef* level = def.GetLevel(dto.LevelIndex);
    if (!level) throw RuleViolation("Level not found");
    const EventMissionDef* missionDef = level->GetMission(missionId);
    if (!missionDef) throw RuleViolation("Mission not found");
    if (!missionDef->Skippable) throw RuleViolation("Mission not skippable");
    const UserEvent* joined = _events.GetActive(id);
    if (!joined) throw RuleViolation("User doesn't have event");

    UserEvent event = *joined;
    UserMission* mission = event.FindMission(missionId);
    if (!mission) throw RuleViolation("User mission not found");
    mission->Progress = missionDef->Count;
    Prizes prizes = ClaimLevels(event, def, missionId);
    pay({missionDef->SkipPrice});
    Store(id, std::move(event), def);
    return prizes;
}

// What was collected beyond a finished level counts for the next one, which the same request may then claim too.
EventRules::Prizes EventRules::ClaimLevels(UserEvent& event, const EventDef& def, const std::string& missionId) const
{
    Prizes prizes;
    while (true)
    {
        ClaimMissions(event, def, missionId, prizes);
        if (!std::ranges::all_of(event.Missions, &UserMission::IsClaimed)) return prizes;

        const std::vector<BankItem> surplus = SurplusOf(event);
        GoToNextLevel(event, def, prizes);
        if (event.CurrentLevelIndex >= def.LevelCount() || surplus.empty()) return prizes;
        AddRecords(event, def, surplus);
        if (!missionId.empty() && !event.FindMission(missionId)) return prizes;
    }
}

void EventRules::GoToNextLevel(UserEvent& event, const EventDef& def, Prizes& prizes) const
{
    const EventLevelDef* finished = def.GetLevel(event.CurrentLevelIndex);
    if (!finished) throw RuleViolation("Level is complete");
    if (!finished->Rewards.empty()) AddPrize(prizes, finished->Rewards);
    event.TimeoutTs = def.DailyLevel ? _midnight : AddCapped(_now, finished->TimeoutDuration);

    if (const EventLevelDef* next = def.GetLevel(++event.CurrentLevelIndex)) event.Missions = MissionsOf(*next);
    else AddPrize(prizes, event.EventRewards);
}

void EventRules::Store(const std::string& eventId, UserEvent event, const EventDef& def)
{
    if (event.CurrentLevelIndex < def.LevelCount())
    {
        _events.ActiveEvents.insert_or_assign(eventId, std::move(event));
        return;
    }
    _events.DeleteUserEvent(eventId);
    // A last prize that is claimed late must not use up the player's turn in the event's next period.
    _events.EventJoinTimes.insert_or_assign(eventId, {std::min(_now, event.EndTs - 1)});
}

// ---- progress ----

void EventRules::AddRecords(std::span<const BankItem> items)
{
    for (auto& [id, event] : _events.ActiveEvents)
        if (const EventDef* def = _definitions.Get(event.Id)) AddRecords(event, *def, items);
}

// A level that would wait longer than it ever has to was reached before the clock was set back. A day's level waits all
// the same: else each day of a future that is taken back would pay once more.
bool EventRules::IsLocked(const UserEvent& event, const EventDef& def) const
{
    if (event.TimeoutTs <= _now) return false;
    if (def.DailyLevel) return true;
    const EventLevelDef* previous = def.GetLevel(std::max(event.CurrentLevelIndex - 1, 0));
    return previous && event.TimeoutTs <= AddCapped(_now, previous->TimeoutDuration);
}

void EventRules::AddRecords(UserEvent& event, const EventDef& def, std::span<const BankItem> items) const
{
    if (event.CurrentLevelIndex >= def.LevelCount() || IsLocked(event, def)) return;
    for (UserMission& mission : event.Missions)
        for (const BankItem& item : items)
            if (item.Id == mission.Collectible) mission.Progress = AddCapped(mission.Progress, item.Value);
}
