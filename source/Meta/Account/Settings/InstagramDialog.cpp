#include "Meta/Account/Settings/InstagramDialog.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/ShellMessages.h"
#include "Engine/Web/Device.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Meta/Account/AccountAddresses.h"
#include "Meta/Rewards/GameRewardAnimations.h"

void InstagramDialog::Created()
{
    AnimatedDialog::Created();
    OnPressOnce(*_btnFollow, [this] { return BtnFollowInstaClick(); });
}

Task<> InstagramDialog::BtnFollowInstaClick()
{
    constexpr int Coins = 100;
    _bankApi->Source(BankItemsDTO({{BankId::Coin, Coins}, {FollowedId, 1}}).WithReason("follow_instagram")).Forget();
    _gameRewardAnimations->StartCoinAnim(Coins);
    _device->Open(_addresses->FollowPage);
    _switchTabPub->Publish({HomeTabIndex});
    co_await CloseAnimatedAsync();
    const TouchBlock block(_loading);  // a dialog would cover the counter, or show the coins that are still flying
    co_await _gameRewardAnimations->SpawnCoins(Coins);
}
