#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Time/IOnlineTime.h"

// Currencies that refill by themselves, such as hearts: one unit in so many seconds, up to their capacity.
class LocalAutoSourceTicker : public Object, public IStart, public ITick
{
public:
    LocalAutoSourceTicker(UserWallet& userWallet, const BankDef& bankDef, Topic<NeedWalletUpdate>& needWalletUpdate,
        Topic<SaveOfflineData>& saveOfflineData, const IOnlineTime& onlineTime)
        : _userWallet(userWallet), _bankDef(bankDef), _needWalletUpdate(needWalletUpdate),
          _saveOfflineData(saveOfflineData), _onlineTime(onlineTime)
    {}

    void Start() override;
    void Tick() override;

private:
    bool Refill(const CurrencyDef& currency, int64_t now);

    UserWallet& _userWallet;
    const BankDef& _bankDef;
    Topic<NeedWalletUpdate>& _needWalletUpdate;
    Topic<SaveOfflineData>& _saveOfflineData;
    const IOnlineTime& _onlineTime;
    std::vector<CurrencyDef> _autoSourceCurrencies;
    int _frame = 0;
};
