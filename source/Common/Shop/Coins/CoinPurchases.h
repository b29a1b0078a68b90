#pragma once
#include "Engine/Base/Object.h"
#include "Engine/Services/Service.h"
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

    Service<const BankDef> _bankDef;
    Service<const UserWallet> _wallet;
    Service<IBankApi> _bankApi;
    Service<NetworkCaller> _networkCaller;
};
