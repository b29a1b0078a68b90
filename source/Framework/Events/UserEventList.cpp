#include "Framework/Events/UserEventList.h"
#include <algorithm>

void UserMission::Fields(FieldList& f)
{
    f("Id", Id)("Collectible", Collectible)("Progress", Progress);
    f("IsClaimed", IsClaimed)("RequiredCount", RequiredCount);
    f("Rewards", Rewards)("IsDone", IsDone())("ExtraProgress", ExtraProgress());
}
void UserEvent::Fields(FieldList& f)
{
    f("Id", Id)("AliasId", AliasId)("EndTs", EndTs)("CurrentLevelIndex", CurrentLevelIndex)("Missions", Missions);
    f("ActivationTs", ActivationTs)("TimeoutTs", TimeoutTs)("LevelRewards", LevelRewards)("EventRewards", EventRewards);
}
void UserEventList::Fields(FieldList& f)
{
    f("ActiveEvents", ActiveEvents, Replace)("Recent", EventJoinTimes, Replace);
}

const UserMission* UserEvent::FindMission(std::string_view id) const
{
    for (const UserMission& mission : Missions)
        if (mission.Id == id) return &mission;
    return nullptr;
}

bool UserEvent::HasUnclaimedMission() const
{
    return std::ranges::any_of(Missions, [](const UserMission& one) { return one.IsDone() && !one.IsClaimed; });
}

UserEvent* UserEventList::GetActive(std::string_view id)
{
    auto found = ActiveEvents.find(id);
    return found == ActiveEvents.end() ? nullptr : &found->second;
}

UserEvent* UserEventList::GetActiveByAlias(std::string_view aliasId)
{
    for (auto& [id, event] : ActiveEvents)
        if (event.AliasId.value_or(event.Id) == aliasId) return &event;
    return nullptr;
}

void UserEventList::Clear()
{
    State = OnlineObjectState::Pending;
    ActiveEvents.Clear();
    EventJoinTimes.Clear();
}
