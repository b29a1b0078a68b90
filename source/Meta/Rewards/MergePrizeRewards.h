#pragma once
#include "Common/Menu/MenuMessages.h"
#include "Engine/Services/Service.h"
#include "Meta/Rewards/BadgeUnlockedDialog.h"

class GameRewardAnimations;
class PlayerPrefsPro;

// The stored id of the newest badge, for as long as the player has not looked at it.
inline constexpr char NewProfileBadgeKey[] = "NewProfileBadgeUnlocked";

// Shows a prize that was claimed on the merge board: coins fly; several prizes come in a chest, with a badge.
class MergePrizeRewards : public Object
{
public:
    MergePrizeRewards();

private:
    Task<> OnMergeEggUnlocked(MergeEggUnlocked unlockedItem);

    Service<GameRewardAnimations> _animations;
    Service<BadgeUnlockedDialog::Factory> _badgeDialog;
    Service<PlayerPrefsPro> _preferences;
    Service<Topic<MergeEggUnlocked>> _unlocks;
    Service<Topic<ProfileBadgeUpdate>> _badgeUpdates;
};
