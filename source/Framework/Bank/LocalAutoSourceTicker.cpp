#include "Framework/Bank/LocalAutoSourceTicker.h"
#include "Engine/Tasks/FrameLoop.h"
#include "Framework/Bank/WalletRules.h"

void LocalAutoSourceTicker::Tick()
{
    if (_hasBegun && Memory()->Loop().Frame() % FramesPerPass != 0) return;
    // Hearts filled into a wallet that has yet to be read would pass for the player's whole wallet.
    if (_userWallet->Wallet().empty() && _userWallet->State != OnlineObjectState::Loaded) return;
    _hasBegun = true;

    const int64_t now = _onlineTime->UtcNowOffset();
    WalletRules::FollowClock(*_userWallet, *_bankDef, now);
    for (const auto& [id, currency] : _bankDef->Currencies)
        if (WalletRules::RefillsByItself(currency) && WalletRules::Refill(*_userWallet, currency, now))
        {
            WalletRules::Refill(*_userWallet, currency, now);  // cuts a surplus down before anybody sees or spends it
            _needWalletUpdate->Publish();
            _saveOfflineData->Publish();
        }
}
