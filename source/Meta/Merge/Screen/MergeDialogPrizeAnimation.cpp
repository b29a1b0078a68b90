#include "Meta/Merge/Screen/MergeDialogPrizeAnimation.h"

#include "Common/Menu/Widgets/WalletCounter.h"
#include "Common/Sound/AudioPlayer.h"
#include "Framework/Bank/BankIds.h"
#include "Meta/Rewards/GameRewardAnimations.h"
#include "Meta/Rewards/Items/GameRewardItem.h"

Task<> MergeDialogPrizeAnimation::PlayGemReward(int amount)
{
    GameRewardItem* item = _rewards->GetRewardItem(BankId::Gem, *_parent);
    if (!item) co_return;
    item->Owner().SetPosition(_gemStart->Position());
    if (_spawnSFX) _spawnSFX->PlayForget();
    item->PrePlay();
    item->Prepare(-1, amount, 1, *_rewards);

    _counter->HoldBack(amount);
    const Task<> flight = item->Fly(Life(), _gem);
    co_await flight.Ended();
    if (_counter) _counter->Release();
    co_await flight;
}

void MergeDialogPrizeAnimation::Fields(FieldList& f)
{
    f.FIELDS(_parent, _counter, _spawnSFX);
    f("gemstart", _gemStart)("gem", _gem);
}
