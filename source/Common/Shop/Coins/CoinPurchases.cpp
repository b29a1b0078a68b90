#include "Common/Shop/Coins/CoinPurchases.h"
#include "Common/Network/NetworkCaller.h"
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"

static std::optional<int> AsCoinPrice(double coins)
{
    if (coins >= 1 && coins <= INT32_MAX) return int(coins);
    return {};
}

// ---- prices ----

int CoinPurchases::BaseValueOf(const std::string& currency) const
{
    return _bankDef->Currencies.Or(currency, {}).BaseValue;
}

std::optional<int> CoinPurchases::GetCost(const std::string& itemId) const
{
    const int coinValue = BaseValueOf(BankId::Coin);
    if (coinValue <= 0) return {};
    return AsCoinPrice(float(BaseValueOf(itemId)) / float(coinValue) * UnitsPerPurchase);
}

std::optional<int> CoinPurchases::GetRefillPrice() const
{
    const double missing = std::max(0.0, double(FullHearts) - GetHeart(*_wallet));
    return AsCoinPrice(missing * BaseValueOf(BankId::Heart));
}

bool CoinPurchases::CanAfford(int price) const { return (*_wallet)[BankId::Coin] >= price; }

// ---- boosters and power-ups ----

Task<bool> CoinPurchases::BuyUnits(std::string itemId)
{
    const std::optional<int> cost = GetCost(itemId);
    if (!cost || !CanAfford(*cost)) co_return false;

    const BankMeta meta{{BankReasonKey, "buy booster/powerUp"}, {"item", itemId}};
    const BankItemsDTO price({BankId::Coin, *cost}, meta), units({itemId, UnitsPerPurchase}, meta);
    co_return co_await Exchange(price, units);
}

Task<bool> CoinPurchases::Exchange(BankItemsDTO price, BankItemsDTO goods)
{
    const CallRepeater repeater = _networkCaller->In(ConnectionType::ForceRetryCancel);
    co_return (co_await Caught(_bankApi->Exchange(std::move(price), std::move(goods), repeater))).IsSuccessful();
}

// ---- hearts ----

Task<bool> CoinPurchases::RefillHearts()
{
    const std::optional<int> price = GetRefillPrice();
    if (!price || !CanAfford(*price)) co_return false;
    co_return co_await BuyHearts(FullHearts - GetHeart(*_wallet), *price);
}

Task<bool> CoinPurchases::BuyHearts(int hearts, int price)
{
    const BankMeta meta = ReasonMeta("BuyHeart");
    const BankItem coins{BankId::Coin, price}, added{BankId::Heart, hearts};
    return Exchange({coins, meta}, {added, meta});
}
