#include "Framework/Bank/UserWallet.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Storage/Period.h"

static std::string InfiniteKey(const std::string& currency)
{
    return BankId::IsUnlimited(currency) ? currency : std::string(BankId::UnlimitedPrefix) + currency;
}

void SyncUserWallet::Clear()
{
    State = OnlineObjectState::Pending;
    Wallet.Clear();
    AutoSource.Clear();
    InfiniteCurrencies.Clear();
}

void SyncUserWallet::Fields(FieldList& f)
{
    f("Wallet", Wallet, Replace)("AutoSourceRemTimes", AutoSource, Replace);
    f("InfiniteCurrencies", InfiniteCurrencies, Replace);
}

void UserWallet::Set(const std::string& id, int32_t amount)
{
    ++_version;
    _wallet.insert_or_assign(id, amount);
}

void UserWallet::WalletAdd(const std::string& id, int32_t amount)
{
    ++_version;
    _wallet.Add(id, amount);
}

bool UserWallet::IsCurrencyInfinite(const std::string& currency, int64_t now, int64_t* end)
{
    if (end) *end = 0;
    if (_infiniteCurrencies.empty()) return false;  // the usual case, asked all the time
    int64_t until = 0;
    std::string key = InfiniteKey(currency);
    bool held = _infiniteCurrencies.TryGetValue(key, until), active = held && now < until;
    if (held && !active) _infiniteCurrencies.Remove(key);
    if (active && end) *end = until;
    return active;
}

void UserWallet::SetCurrencyInfinite(const std::string& currency, int64_t now, int64_t seconds)
{
    ++_version;
    int64_t end = 0;
    bool active = IsCurrencyInfinite(currency, now, &end);
    _infiniteCurrencies.insert_or_assign(InfiniteKey(currency), AddCapped(active ? end : now, seconds));
}

void UserWallet::MoveInfiniteCurrencies(int64_t seconds)
{
    for (auto& [key, end] : _infiniteCurrencies) end = AddCapped(end, seconds);
}

void UserWallet::InitializeWallet(const BankDef& def, int64_t now)
{
    if (def.Currencies.empty()) return;
    for (const auto& [id, currency] : def.Currencies)
    {
        _wallet.insert_or_assign(currency.Id, currency.InitialCount);
        if (currency.IsAutoSource) SetTimer(currency.Id, now);
    }
    ++_version;
}

void UserWallet::SyncWalletWithServer(const SyncUserWallet& server)
{
    _wallet = server.Wallet;
    _nextAutoSourceTimes = server.AutoSource;
    _infiniteCurrencies = server.InfiniteCurrencies;
}

void UserWallet::Clear()
{
    State = OnlineObjectState::Pending;
    _version = 0;
    _wallet.Clear();
    _nextAutoSourceTimes.Clear();
    _infiniteCurrencies.Clear();
}

void UserWallet::Fields(FieldList& f)
{
    f("Wallet", _wallet)("AutoSourceRemTimes", _nextAutoSourceTimes);
    f("InfiniteCurrencies", _infiniteCurrencies);
}

int32_t BankUtility::GetMaxCapacity(const CurrencyDef& currency, UserWallet& wallet, int64_t now)
{
    bool roomier = currency.Id == BankId::Heart && wallet.IsCurrencyInfinite("ZestlePass", now);
    return AddCapped(currency.MaxCapacity, roomier ? 3 : 0);
}
