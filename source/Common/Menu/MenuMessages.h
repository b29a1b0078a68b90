#pragma once
#include "Engine/Services/Topic.h"
#include "Framework/Bank/BankItem.h"

// What the features of the menu tell each other. The topics live in the project's scope.

struct NeedTaskUpdate
{
    std::string TaskId;
};
struct DoneTaskUpdate  // a new area has been loaded
{
    std::string TaskId;
};
struct TeamBadgeUpdate
{
    int NotifCount = 0;
    bool GreenBadge = false;
};
struct ProfileBadgeUpdate  // a badge was unlocked, or has been looked at
{};
struct NeedLeaderboardUpdate  // the player's team has changed
{};
struct DoneZestlePassUpdate  // a prize of the pass was claimed
{};

struct MergeEggUnlocked
{
    std::string Id;  // of the merge item
    std::vector<BankItem> Prizes;
    int ShowCoin = 0;  // 1: its prize was claimed; 0: it has merely been unlocked
};

struct ChangeMergeEpisode  // the merge screen shows another episode
{
    int Index = 0;
    std::string EpisodeId;
    std::string MergeItemKey = {};  // the wallet's id of its eggs
    bool Unlocked = false;
};
struct MergeScreenClosed  // and the home page is in sight again
{};
struct AddMergeItem  // the merge board's answer to an egg
{
    bool Successful = false;  // there was room for it
    bool BulkAdd = false;
};

// A reward on its way to its counter. Counters listen instead of being called.
struct RewardFlight
{
    enum class Phase : uint8_t { Start, Arrive, End };

    Phase Step = Phase::Start;
    std::string Id;  // of the bank item
    int64_t Amount = 0;
    std::vector<Task<>>* WaitFor = nullptr;  // at End a listener may add what the flight shall wait for
    std::string Target = {};                 // at Arrive: what it has landed on, one of RewardTargets.h
};
