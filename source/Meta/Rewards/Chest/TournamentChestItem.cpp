#include "Meta/Rewards/Chest/TournamentChestItem.h"

#include "Engine/Motion/Tween.h"
#include "Meta/Rewards/GameRewardAnimations.h"
#include "Meta/Rewards/Items/GameRewardItem.h"

bool TournamentChestItem::SetItem(BankItem item)
{
    _item = std::move(item);
    _rewardItem = _rewardAnimations->GetRewardItem(_item.Id, *_itemParent);
    if (!_rewardItem)
    {
        Owner().DestroyNow();
        return false;
    }
    _rewardItem->Prepare(-1, _item.Value, 1, *_rewardAnimations);
    _parentObj->SetActive(false);
    return true;
}

void TournamentChestItem::Show(const SceneObject& from, double delay)
{
    if (_parentObj->IsActiveSelf()) return;

    _parentObj->SetActive(true);
    const Vector3 place = _parentObj->LocalPosition();
    _parentObj->SetPosition(from.Position());
    _parentObj->SetLocalScale(0);
    LocalMove(*_parentObj, place, 0.3, {.Curve = OutBack, .Delay = delay});
    Scale(*_parentObj, 1, 0.15, {.Delay = delay});
}

Task<> TournamentChestItem::Claim()
{
    for (const Ref<SceneObject>& effect : _particlesObj)
        Scale(*effect, 0, 0.15).OnEnd([effect] { effect->SetActive(false); });

    // Coins need their amount to burst; everything else flies from its place, without a label.
    if (!IsCoin(_item)) _rewardItem->Prepare(0, 0, 1, *_rewardAnimations);
    _rewardItem->Owner().SetParent(_rewardAnimations->Owner(), true);  // it lands after the chest has gone
    _rewardItem->PrePlay();
    return _rewardItem->Fly();
}

void TournamentChestItem::Fields(FieldList& f) { f.FIELDS(_parentObj, _itemParent, _particlesObj); }
