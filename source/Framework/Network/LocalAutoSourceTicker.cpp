#include "Framework/Network/LocalAutoSourceTicker.h"
#include "Framework/Storage/Period.h"

void LocalAutoSourceTicker::Start()
{
    for (const auto& [id, currency] : _bankDef.Currencies)
        if (currency.IsAutoSource && currency.AutoSourceInterval > 0) _autoSourceCurrencies.push_back(currency);
}

void LocalAutoSourceTicker::Tick()
{
    if (_frame++ % 30 != 0) return;
    int64_t now = _onlineTime.UtcNowOffset();
    for (const CurrencyDef& currency : _autoSourceCurrencies)
        if (Refill(currency, now))
        {
            _needWalletUpdate.Publish();
            _saveOfflineData.Publish();
        }
}

// Answers whether time has brought something.
bool LocalAutoSourceTicker::Refill(const CurrencyDef& currency, int64_t now)
{
    const std::string& id = currency.Id;
    int32_t capacity = BankUtility::GetMaxCapacity(currency, _userWallet, now), amount = _userWallet[id];
    int64_t next = GetNextAutoSourceTime(_userWallet, id);
    if (amount >= capacity || next == 0)
    {
        _userWallet.SetTimer(id, AddCapped(now, currency.AutoSourceInterval));
        if (currency.HasMax && amount != capacity) _userWallet.Set(id, capacity);
        return false;
    }
    const int64_t latest = AddCapped(now, currency.AutoSourceInterval);
    if (next > latest) _userWallet.SetTimer(id, latest);  // the device's clock was set back
    if (next > now) return false;
    int64_t units = (now - next) / currency.AutoSourceInterval + 1;
    int32_t most = currency.HasMax ? capacity : std::numeric_limits<int32_t>::max();
    _userWallet.Set(id, int32_t(std::min<int64_t>(AddCapped(units, amount), most)));
    _userWallet.SetTimer(id, NextAfter(next, now, currency.AutoSourceInterval));
    return true;
}
