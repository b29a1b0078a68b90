#include "Framework/Bank/WalletRules.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Storage/Period.h"
#include "Framework/Time/IOnlineTime.h"
#include <algorithm>
#include <map>

namespace
{
// Minutes above 0 lengthen a running period, minutes below 0 replace it, and 0 ends it.
void GrantUnlimited(UserWallet& wallet, const BankDef& def, const BankItem& item, int64_t now)
{
    if (item.Value <= 0) wallet.RemoveInfiniteCurrency(item.Id);
    if (item.Value == 0) return;
    wallet.SetCurrencyInfinite(item.Id, now, std::abs(int64_t(item.Value)) * 60);

    const std::string base = item.Id.substr(BankId::UnlimitedPrefix.size());
    auto currency = def.Currencies.find(base);
    if (currency == def.Currencies.end() || !currency->second.HasMax) return;
    int32_t capacity = BankUtility::GetMaxCapacity(currency->second, wallet, now);
    if (capacity > wallet[base]) wallet.Set(base, capacity);
}
}  // namespace

void WalletRules::Source(UserWallet& wallet, const BankDef& def, std::span<const BankItem> items, int64_t now)
{
    for (const BankItem& item : items)
        if (def.Bundles.contains(item.Id)) throw RuleViolation("Bundles are not supported for offline bank");
    for (const BankItem& item : items)
    {
        if (BankId::IsUnlimited(item.Id)) GrantUnlimited(wallet, def, item, now);
        else if (item.Value >= 0) wallet.Set(item.Id, AddCapped(wallet[item.Id], item.Value));
    }
}

void WalletRules::DropUnlimited(UserWallet& wallet, std::vector<BankItem>& items, int64_t now)
{
    std::erase_if(items, [&](const BankItem& item) { return wallet.IsCurrencyInfinite(item.Id, now); });
}

void WalletRules::Sink(UserWallet& wallet, const BankDef& def, std::vector<BankItem> items, int64_t now)
{
    DropUnlimited(wallet, items, now);
    std::map<std::string_view, int64_t> needed;  // one id may be listed twice
    for (const BankItem& item : items)
    {
        if (def.Bundles.contains(item.Id)) throw RuleViolation("Failed to sink def not found");
        if (item.Value >= 0 && (needed[item.Id] += item.Value) > wallet[item.Id]) throw RuleViolation("Failed to sink");
    }
    for (const BankItem& item : items)
        if (item.Value >= 0) wallet.Set(item.Id, wallet[item.Id] - item.Value);
}

void WalletRules::CountOnlyNextLevel(const UserWallet& wallet, BankItemsDTO& record)
{
    for (const auto& [key, counter] : {std::pair("level", BankId::Level), {"tutorial_level", BankId::TutorialLevel}})
    {
        const auto played = record.Meta.find(key);
        if (played != record.Meta.end() && played->second != std::to_string(wallet[counter]))
            std::erase_if(record.Items, [&](const BankItem& item) { return item.Id == counter; });
    }
}

void WalletRules::ResetCrownsFor(UserWallet& wallet, std::span<const BankItem> record)
{
    if (std::ranges::none_of(record, [](const BankItem& item) { return item.Id == BankId::Level; })) return;
    for (const char* crown : {BankId::Crown, BankId::ProfileCrown}) wallet.Set(crown, 0);
}

void WalletRules::ResetProgress(UserWallet& wallet)
{
    for (const char* progress : {BankId::Level, BankId::TutorialLevel, BankId::CurrentStar}) wallet.Set(progress, 0);
    if (wallet[BankId::MiniGameLevel] > 0) wallet.Set(BankId::MiniGameLevel, 0);
}

std::vector<BankItem> WalletRules::Collectibles(const UserWallet& wallet, const BankDef& def)
{
    std::vector<BankItem> collectibles;
    for (const auto& [id, amount] : wallet.Wallet())
        if (def.Collectibles.contains(id)) collectibles.push_back({id, amount});
    return collectibles;
}

bool WalletRules::RefillsByItself(const CurrencyDef& currency)
{
    return currency.IsAutoSource && currency.AutoSourceInterval > 0;
}

bool WalletRules::Refill(UserWallet& wallet, const CurrencyDef& currency, int64_t now)
{
    const std::string& id = currency.Id;
    const int32_t capacity = BankUtility::GetMaxCapacity(currency, wallet, now);
    const int64_t next = GetNextAutoSourceTime(wallet, id), latest = AddCapped(now, currency.AutoSourceInterval);
    if (wallet[id] >= capacity || !wallet.NextAutoSourceTimes().contains(id))
    {
        wallet.SetTimer(id, latest);
        if (currency.HasMax && wallet[id] != capacity) wallet.Set(id, capacity);  // else it would count as a change
        return false;
    }
    if (next > latest) wallet.SetTimer(id, latest);  // the clock was set back
    if (next > now) return false;

    const uint64_t overdue = (uint64_t(now) - uint64_t(next)) / uint64_t(currency.AutoSourceInterval);
    wallet.Set(id, AddCapped(wallet[id], int32_t(std::min<uint64_t>(overdue, INT32_MAX - 1)) + 1));
    wallet.SetTimer(id, NextAfter(next, now, currency.AutoSourceInterval));
    return true;
}

int64_t WalletRules::LastPass(const UserWallet& wallet, const BankDef& def)
{
    int64_t last = INT64_MIN;
    for (const auto& [id, currency] : def.Currencies)
        if (RefillsByItself(currency) && wallet.NextAutoSourceTimes().contains(id))
            last = std::max(last, AddCapped(GetNextAutoSourceTime(wallet, id), -currency.AutoSourceInterval));
    return last;
}

void WalletRules::FollowClock(UserWallet& wallet, const BankDef& def, int64_t now)
{
    const int64_t last = LastPass(wallet, def);
    if (last > AddCapped(now, IOnlineTime::Tolerance)) wallet.MoveInfiniteCurrencies(AddCapped(now, -last));
}

void WalletRules::RefillAll(UserWallet& wallet, const BankDef& def, int64_t now)
{
    FollowClock(wallet, def, now);
    for (const auto& [id, currency] : def.Currencies)
        if (RefillsByItself(currency) && Refill(wallet, currency, now)) Refill(wallet, currency, now);
}
