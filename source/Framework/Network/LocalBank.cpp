#include "Framework/Network/LocalBank.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Network/LocalStorage.h"
#include "Framework/Utility/AddCapped.h"
#include <map>

static bool IsInfinite(const BankItem& item) { return item.Id.starts_with("Infinite"); }

Task<Response> LocalBank::Source(BankItemsDTO items, bool)
{
    for (const BankItem& item : items.Items)
        if (_def.Bundles.contains(item.Id)) throw std::logic_error("Bundles are not supported for offline bank");
    for (const BankItem& item : items.Items) IsInfinite(item) ? AddInfinite(item) : Add(item);
    co_return Finish();
}

void LocalBank::Add(const BankItem& item)
{
    if (item.Value >= 0) _wallet.Set(item.Id, AddCapped(_wallet[item.Id], item.Value));
}

// Its value is a time in minutes; below 0 it replaces what is left. The currency itself is filled up as well.
void LocalBank::AddInfinite(const BankItem& item)
{
    if (item.Value <= 0) _wallet.RemoveInfiniteCurrency(item.Id);
    if (item.Value == 0) return;
    int64_t now = _onlineTime.UtcNowOffset();
    _wallet.SetCurrencyInfinite(item.Id, now, std::abs(int64_t(item.Value)) * 60);
    std::string base = item.Id.substr(std::string_view("Infinite").size());
    auto currency = _def.Currencies.find(base);
    if (currency == _def.Currencies.end() || !currency->second.HasMax) return;
    int32_t capacity = BankUtility::GetMaxCapacity(currency->second, _wallet, now);
    if (capacity > _wallet[base]) _wallet.Set(base, capacity);
}

Task<Response> LocalBank::Sink(BankItemsDTO items)
{
    int64_t now = _onlineTime.UtcNowOffset();
    std::erase_if(
        items.Items, [&](const BankItem& item) { return item.Value < 0 || _wallet.IsCurrencyInfinite(item.Id, now); });
    std::map<std::string, int64_t> needed;  // one id may be listed twice
    for (const BankItem& item : items.Items)
    {
        if (_def.Bundles.contains(item.Id))
            co_return Response::Error(ResponseException("Failed to sink def not found"));
        if ((needed[item.Id] += item.Value) > _wallet[item.Id])
            co_return Response::Error(ResponseException("Failed to sink"));
    }
    for (const BankItem& item : items.Items) _wallet.Set(item.Id, _wallet[item.Id] - item.Value);
    co_return Finish();
}

Task<Response> LocalBank::AddRecord(BankItemsDTO records)
{
    // Crowns are won on the stages after the last level, and begin anew with every new one.
    if (std::ranges::any_of(records.Items, [](const BankItem& item) { return item.Id == "Level"; }))
        for (const char* crown : {"Crown", "ProfileCrown"}) _wallet.Set(crown, 0);
    return Source(std::move(records));
}

Task<Response> LocalBank::ResetProgress()
{
    for (const char* progress : {"Level", "TutorialLevel", "CurrentStar"}) _wallet.Set(progress, 0);
    co_return Finish();
}

Response LocalBank::Finish()
{
    _storage.Write(_wallet);
    _doneWalletUpdate.Publish();
    return Response::Success();
}
