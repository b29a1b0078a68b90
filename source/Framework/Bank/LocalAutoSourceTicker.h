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
    LocalAutoSourceTicker(UserWallet& userWallet, const BankDef& bankDef, Topic<NeedWalletUpdate>& needWalletUpdate,
        Topic<SaveOfflineData>& saveOfflineData, const IOnlineTime& onlineTime)
        : _userWallet(userWallet), _bankDef(bankDef), _needWalletUpdate(needWalletUpdate),
          _saveOfflineData(saveOfflineData), _onlineTime(onlineTime)
    {}

    void Tick() override;

private:
    static constexpr uint64_t FramesPerPass = 30;

    UserWallet& _userWallet;
    const BankDef& _bankDef;
    Topic<NeedWalletUpdate>& _needWalletUpdate;
    Topic<SaveOfflineData>& _saveOfflineData;
    const IOnlineTime& _onlineTime;
    bool _hasBegun = false;  // it does as soon as there is a wallet: hearts have grown back since the last run
};
