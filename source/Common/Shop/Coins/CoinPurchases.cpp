#include "Common/Shop/Coins/CoinPurchases.h"
#include "Common/Network/NetworkCaller.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"

static BankItemsDTO UnitsChange(BankItem change, const std::string& itemId)
{
    return {std::move(change), {{BankReasonKey, "buy booster/powerUp"}, {"item", itemId}}};
}

static BankItemsDTO RefillChange(BankItem change) { return {std::move(change), ReasonMeta("BuyHeart")}; }

static std::optional<int> AsCoinPrice(double coins)
{
    if (coins >= 1 && coins <= INT32_MAX) return int(coins);
    return {};
}

// ---- prices ----

int CoinPurchases::BaseValueOf(const std::string& currency) const
{
    return _bankDef.Currencies.Or(currency, {}).BaseValue;
}

std::optional<int> CoinPurchases::GetCost(const std::string& itemId) const
{
    const int coinValue = BaseValueOf(BankId::Coin);
    if (coinValue <= 0) return {};
    return AsCoinPrice(float(BaseValueOf(itemId)) / float(coinValue) * UnitsPerPurchase);
}

std::optional<int> CoinPurchases::GetRefillPrice() const
{
    const double missing = std::max(0.0, double(FullHearts) - GetHeart(_wallet));
    return AsCoinPrice(missing * BaseValueOf(BankId::Heart));
}

bool CoinPurchases::CanAfford(int price) const { return _wallet[BankId::Coin] >= price; }

// ---- boosters and power-ups ----

Task<bool> CoinPurchases::BuyUnits(std::string itemId)
{
    const std::optional<int> cost = GetCost(itemId);
    if (!cost || !CanAfford(*cost)) co_return false;

    const auto isPaid = std::make_shared<bool>(false);
    const Response response = co_await _networkCaller.Invoke(
        [&] { return PayThenReceive(itemId, *cost, isPaid); }, ConnectionType::ForceRetryCancel);
    if (!response.IsSuccessful() && *isPaid)
        co_await _bankApi.CurrenciesSource(UnitsChange({BankId::Coin, *cost}, itemId));
    co_return response.IsSuccessful();
}

// One try; a later one does not pay again. No dialog comes between the two calls, so the offline wallet makes both in
// one frame, and a frame is saved whole or not at all.
Task<Response> CoinPurchases::PayThenReceive(std::string itemId, int cost, std::shared_ptr<bool> isPaid)
{
    if (!*isPaid)
    {
        const Response payment = co_await Caught(_bankApi.CurrenciesSink(UnitsChange({BankId::Coin, cost}, itemId)));
        if (!payment.IsSuccessful()) co_return payment;
        *isPaid = true;
    }
    co_return co_await Caught(_bankApi.CurrenciesSource(UnitsChange({itemId, UnitsPerPurchase}, itemId)));
}

// ---- hearts ----

Task<bool> CoinPurchases::RefillHearts()
{
    const std::optional<int> price = GetRefillPrice();  // now: the hearts that are added make it 0
    if (!price || !CanAfford(*price)) co_return false;

    const BankItemsDTO hearts = RefillChange({BankId::Heart, FullHearts - GetHeart(_wallet)});
    if (!(co_await _bankApi.Source(hearts)).IsSuccessful()) co_return false;
    if ((co_await _bankApi.Sink(RefillChange({BankId::Coin, *price}))).IsSuccessful()) co_return true;
    co_await _bankApi.Sink(hearts);
    co_return false;
}
