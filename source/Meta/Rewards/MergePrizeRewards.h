#pragma once
#include "Common/Menu/MenuMessages.h"
#include "Meta/Rewards/BadgeUnlockedDialog.h"

class GameRewardAnimations;
class PlayerPrefsPro;

// The stored id of the newest badge, for as long as the player has not looked at it.
inline constexpr char NewProfileBadgeKey[] = "NewProfileBadgeUnlocked";

// Shows a prize that was claimed on the merge board: coins fly; several prizes come in a chest, with a badge.
class MergePrizeRewards : public Object
{
public:
    MergePrizeRewards(GameRewardAnimations& animations, BadgeUnlockedDialog::Factory& badgeDialog,
        PlayerPrefsPro& preferences, Topic<MergeEggUnlocked>& unlocks, Topic<ProfileBadgeUpdate>& badgeUpdates);

private:
    Task<> OnMergeEggUnlocked(MergeEggUnlocked unlockedItem);

    GameRewardAnimations& _animations;
    BadgeUnlockedDialog::Factory& _badgeDialog;
    PlayerPrefsPro& _preferences;
    Topic<ProfileBadgeUpdate>& _badgeUpdates;
};
