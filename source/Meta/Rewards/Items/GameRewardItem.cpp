#include "Meta/Rewards/Items/GameRewardItem.h"

#include "Common/Menu/Widgets/RewardIcon.h"

void GameRewardItem::SetId(std::string id)
{
    _itemId = std::move(id);
    if (_icon) _icon->SetIcon({_itemId, 1});
}

RewardIcon* GameRewardItem::Icon() const { return _icon.Get(); }

Task<> GameRewardItem::Fly(CancelToken ct, Ref<SceneObject> targetOverride)
{
    const Task<> play = Play(ct, std::move(targetOverride));
    Land(play, ct).Forget();
    return play;
}

Task<> GameRewardItem::Land(Task<> play, CancelToken ct)
{
    const bool hasArrived = co_await play.Ended() == TaskStatus::Succeeded;
    if (hasArrived && Exists()) co_await PostPlay(ct).Ended();
    Dispose();
}

void GameRewardItem::Fields(FieldList& f) { f.FIELDS(_icon); }
