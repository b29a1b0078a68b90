#include "Meta/Rewards/Items/RewardItemKinds.h"

#include "Engine/Motion/Timeline.h"
#include "Engine/Motion/Tween.h"
#include "Meta/Rewards/FlightTargets.h"
#include "Meta/Rewards/GameRewardAnimations.h"
#include "Meta/Widgets/Avatars/AvatarList.h"
#include "Meta/Widgets/Avatars/EmblemView.h"

Task<> CoinTweenRewardItem::Play(CancelToken, Ref<SceneObject>)
{
    Scale(GetParent(), 0, 0.1);
    if (_rewardController) co_await _rewardController->SpawnCoins(_count, GetParent());
}

SceneObject* MergeMagnetTweenRewardItem::GetTarget() const
{
    SceneObject* magnet = Named(RewardTarget::Magnet);
    return magnet ? magnet : Named(RewardTarget::MergeButton);
}

void BadgeUnlockedRewardItem::SetItemData(const std::string& badgeId)
{
    _imgBadgeIcon->Show(_avatarList->GetBadge(badgeId));
}

void BadgeUnlockedRewardItem::Fields(FieldList& f)
{
    TweenRewardItem::Fields(f);
    f.FIELDS(_imgBadgeIcon);
}

Task<> SequencerRewardItem::Play(CancelToken ct, Ref<SceneObject>) { co_await _sequencerController->Play().Done(ct); }

void SequencerRewardItem::Fields(FieldList& f)
{
    GameRewardItem::Fields(f);
    f.FIELDS(_sequencerController);
}

Task<> PlayButtonRewardItem::Play(CancelToken ct, Ref<SceneObject> targetOverride)
{
    co_await SequencerRewardItem::Play(ct, targetOverride);
    _targets->Arrive(ItemId(), 0, _targets->Find(RewardTarget::PlayButton));
}

void AddRewardItemKinds(ComponentTypes& types)
{
    types.Add<BadgeUnlockedRewardItem>();
    types.Add<BookTweenRewardItem>("BookTweenRewardItem");
    types.Add<CoinTweenRewardItem>();
    types.Add<CrownTweenRewardItem>("CrownTweenRewardItem");
    types.Add<EggTweenRewardItem>("EggTweenRewardItem");
    types.Add<GemTweenRewardItem>("GemTweenRewardItem");
    types.Add<HeartTweenRewardItem>("HeartTweenRewardItem");
    types.Add<KeyTweenRewardItem>("KeyTweenRewardItem");
    types.Add<MadnessRewardItem>("MadnessRewardItem");
    types.Add<MergeMagnetTweenRewardItem>();
    types.Add<PlayButtonTweenRewardItem>("PlayButtonTweenRewardItem");
    types.Add<PotTweenRewardItem>("PotTweenRewardItem");
    types.Add<StarTweenRewardItem>("StarTweenRewardItem");
    types.Add<SequencerRewardItem>();
    types.Add<PlayButtonRewardItem>();
}
