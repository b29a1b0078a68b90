#pragma once
#include "Framework/Bank/BankItem.h"
#include "Framework/SDictionary.h"
#include "Framework/Storage/OnlineStorageObject.h"
#include <optional>

struct UserMission
{
    std::string Id, Collectible;
    int32_t Progress = 0;
    bool IsClaimed = false;
    int32_t RequiredCount = 0;
    std::vector<BankItem> Rewards;

    bool IsDone() const { return Progress >= RequiredCount; }
    int64_t ExtraProgress() const { return int64_t(Progress) - RequiredCount; }
    void Fields(FieldList& f);
};

// An event the player has joined.
struct UserEvent
{
    std::string Id;
    std::optional<std::string> AliasId;
    int64_t EndTs = 0;
    int32_t CurrentLevelIndex = 0;
    std::vector<UserMission> Missions;
    int64_t ActivationTs = 0, TimeoutTs = 0;
    std::vector<BankItem> LevelRewards, EventRewards;

    bool HasUnclaimedMission() const;  // one that is done
    const UserMission* FindMission(std::string_view id) const;
    UserMission* FindMission(std::string_view id)
    {
        return const_cast<UserMission*>(std::as_const(*this).FindMission(id));
    }
    void Fields(FieldList& f);
};

class UserEventList : public OnlineStorageObject
{
public:
    SDictionary<std::string, UserEvent> ActiveEvents;
    SDictionary<std::string, std::vector<int64_t>> EventJoinTimes;

    const SDictionary<std::string, UserEvent>& GetAll() const { return ActiveEvents; }
    UserEvent* GetActive(std::string_view id);
    UserEvent* GetActiveByAlias(std::string_view aliasId);  // an event without an alias goes by its id
    void DeleteUserEvent(const std::string& eventId) { ActiveEvents.Remove(eventId); }

    std::string GetRPC() const override { return "events_get_all"; }
    bool Compress() const override { return false; }
    void Clear() override;
    void Fields(FieldList& f) override;
};
