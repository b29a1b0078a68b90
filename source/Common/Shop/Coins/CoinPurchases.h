#pragma once
#include "Engine/Base/Object.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Bank/BankItem.h"

#include <optional>

class BankDef;
class IBankApi;
class NetworkCaller;
class UserWallet;

// What boosters, power-ups and hearts cost in coins, and their purchase. A service: a purchase that has begun is made
// whatever becomes of the dialog.
class CoinPurchases : public Object
{
public:
    static constexpr int UnitsPerPurchase = 3;
    static constexpr int FullHearts = 5;

    CoinPurchases(const BankDef& bankDef, const UserWallet& wallet, IBankApi& bankApi, NetworkCaller& networkCaller)
        : _bankDef(bankDef), _wallet(wallet), _bankApi(bankApi), _networkCaller(networkCaller)
    {}

    // Prices are above 0. There is none where the definitions give no sensible one, or where no heart is missing.
    std::optional<int> GetCost(const std::string& itemId) const;
    std::optional<int> GetRefillPrice() const;
    bool CanAfford(int price) const;

    // They answer whether the purchase was made.
    Task<bool> BuyUnits(std::string itemId);
    Task<bool> RefillHearts();
    Task<bool> BuyHearts(int hearts, int price);

private:
    int BaseValueOf(const std::string& currency) const;
    Task<bool> Exchange(BankItemsDTO price, BankItemsDTO goods);

    const BankDef& _bankDef;
    const UserWallet& _wallet;
    IBankApi& _bankApi;
    NetworkCaller& _networkCaller;
};
