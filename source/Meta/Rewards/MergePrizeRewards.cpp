#include "Meta/Rewards/MergePrizeRewards.h"

#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Rewards/GameRewardAnimations.h"

MergePrizeRewards::MergePrizeRewards()
{
    _unlocks->Subscribe(Life(), [this](const MergeEggUnlocked& item) { OnMergeEggUnlocked(item).Forget(); });
}

Task<> MergePrizeRewards::OnMergeEggUnlocked(MergeEggUnlocked unlockedItem)
{
    if (unlockedItem.ShowCoin == 0 || unlockedItem.Prizes.empty()) co_return;
    if (unlockedItem.Prizes.size() == 1)
    {
        const BankItem& prize = unlockedItem.Prizes.front();
        if (IsCoin(prize)) co_await _animations->SpawnChestCoins(prize.Value, false);
        co_return;
    }

    co_await _animations->ShowChestDialog("BadgeUnlockedChest", unlockedItem.Prizes);
    const Ref<BadgeUnlockedDialog> dialog = co_await _badgeDialog->Create({unlockedItem.Id});
    co_await dialog->WaitUntilCloseClicked();
    co_await _animations->SpawnRewardItem("BadgeUnlocked", 1, 0, 1, {}, unlockedItem.Id);

    _preferences->SetString(NewProfileBadgeKey, unlockedItem.Id);
    _preferences->Save();
    _badgeUpdates->Publish();
}
