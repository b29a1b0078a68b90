#pragma once
#include "Common/Menu/RewardTargets.h"
#include "Meta/Rewards/Items/TweenRewardItem.h"

class AvatarList;
class EmblemView;

// A reward that flies to the object of that name. Most kinds differ in nothing else.
template <const char* Target> class RewardItemFlyingTo : public TweenRewardItem
{
protected:
    SceneObject* GetTarget() const override { return Named(Target); }
};

using CrownTweenRewardItem = RewardItemFlyingTo<RewardTarget::Crowns>;
using EggTweenRewardItem = RewardItemFlyingTo<RewardTarget::MergeButton>;
using GemTweenRewardItem = RewardItemFlyingTo<RewardTarget::Gems>;
using HeartTweenRewardItem = RewardItemFlyingTo<RewardTarget::Hearts>;
using MadnessRewardItem = RewardItemFlyingTo<RewardTarget::Madness>;
using StarTweenRewardItem = RewardItemFlyingTo<RewardTarget::LevelTournament>;
using KeyTweenRewardItem = RewardItemFlyingTo<RewardTarget::ZestlePass>;
using BookTweenRewardItem = RewardItemFlyingTo<RewardTarget::TeamChest>;
using PotTweenRewardItem = RewardItemFlyingTo<RewardTarget::TeamsTournament>;
using PlayButtonTweenRewardItem = RewardItemFlyingTo<RewardTarget::PlayButton>;

// Bursts into as many coins as it is worth.
class CoinTweenRewardItem : public RewardItemFlyingTo<RewardTarget::Coins>
{
public:
    Task<> Play(CancelToken ct, Ref<SceneObject> targetOverride) override;
};

// To the magnet while the merge board is open, else to the board's button.
class MergeMagnetTweenRewardItem : public TweenRewardItem
{
    SceneObject* GetTarget() const override;
};

class BadgeUnlockedRewardItem : public RewardItemFlyingTo<RewardTarget::ProfileTab>
{
public:
    void SetItemData(const std::string& badgeId) override;

    void Fields(FieldList& f) override;

private:
    Ref<EmblemView> _imgBadgeIcon;
    Service<AvatarList> _avatarList;
};

// Plays an authored timeline instead of flying: for a reward without a counter.
class SequencerRewardItem : public GameRewardItem
{
public:
    Task<> Play(CancelToken ct, Ref<SceneObject> targetOverride) override;

    void Fields(FieldList& f) override;

private:
    Ref<Timeline> _sequencerController;
};

// Plays its authored timeline, at whose end the play button is hit.
class PlayButtonRewardItem : public SequencerRewardItem
{
public:
    Task<> Play(CancelToken ct, Ref<SceneObject> targetOverride) override;

private:
    Service<FlightTargets> _targets;
};

void AddRewardItemKinds(ComponentTypes& types);
