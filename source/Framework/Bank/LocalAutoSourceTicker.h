#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Time/IOnlineTime.h"

// Moves the currencies that refill by themselves, such as hearts, without waiting for the server.
class LocalAutoSourceTicker : public Object, public ITick
{
public:
    void Tick() override;

private:
    static constexpr uint64_t FramesPerPass = 30;

    Service<UserWallet> _userWallet;
    Service<const BankDef> _bankDef;
    Service<Topic<NeedWalletUpdate>> _needWalletUpdate;
    Service<Topic<SaveOfflineData>> _saveOfflineData;
    Service<const IOnlineTime> _onlineTime;
    bool _hasBegun = false;  // it does as soon as there is a wallet: hearts have grown back since the last run
};
