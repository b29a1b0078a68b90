#pragma once
#include "Framework/Bank/BankIds.h"
#include "Framework/SDictionary.h"
#include "Framework/Storage/OnlineStorageObject.h"

class BankDef;
struct CurrencyDef;
using Amounts = SDictionary<std::string, int32_t>;
using Times = SDictionary<std::string, int64_t>;

// The server's copy of the wallet, read beside the live one so that changes made meanwhile are not lost.
class SyncUserWallet : public OnlineStorageObject
{
public:
    Amounts Wallet;
    Times AutoSource, InfiniteCurrencies;

    int32_t operator[](std::string_view id) const { return Wallet.Or(id, 0); }
    std::string GetRPC() const override { return "wallet_get"; }
    bool Compress() const override { return false; }
    void Clear() override;
    void Fields(FieldList& f) override;
};

// Everything the player owns, as amounts by id. Times are Unix seconds by the server's clock.
class UserWallet : public OnlineStorageObject
{
public:
    // Counts the changes made here. A server copy is taken over only when none was made while it was read.
    int32_t Version() const { return _version; }
    void SetVersion() { ++_version; }

    const Amounts& Wallet() const { return _wallet; }
    const Times& NextAutoSourceTimes() const { return _nextAutoSourceTimes; }
    int32_t operator[](std::string_view id) const { return _wallet.Or(id, 0); }
    void Set(const std::string& id, int32_t amount);
    void WalletAdd(const std::string& id, int32_t amount);  // throws when it is there already
    void SetTimer(const std::string& id, int64_t nextRefill) { _nextAutoSourceTimes.insert_or_assign(id, nextRefill); }

    // Takes a currency as "Heart" or "InfiniteHeart". A period that has ended is forgotten on the way.
    bool IsCurrencyInfinite(const std::string& currency, int64_t now, int64_t* end = nullptr);
    void SetCurrencyInfinite(
        const std::string& currency, int64_t now, int64_t seconds);  // makes a running period longer
    void MoveInfiniteCurrencies(int64_t seconds);                    // the ends of all periods
    bool RemoveInfiniteCurrency(const std::string& key) { return _infiniteCurrencies.Remove(key); }  // by its full key

    void InitializeWallet(const BankDef& def, int64_t now);  // of a new player
    void SyncWalletWithServer(const SyncUserWallet& server);

    std::string GetRPC() const override { return "wallet_get"; }
    bool Compress() const override { return false; }
    bool SyncGet() const override { return true; }
    void Clear() override;
    void Fields(FieldList& f) override;

private:
    int32_t _version = 0;
    Amounts _wallet;
    Times _nextAutoSourceTimes;  // of one more unit
    Times _infiniteCurrencies;   // ends, by "Infinite" and the currency
};

inline int32_t GetAmount(const UserWallet& wallet, std::string_view id) { return wallet[id]; }
inline int32_t GetHeart(const UserWallet& wallet) { return wallet[BankId::Heart]; }
inline void SetHeart(UserWallet& wallet, int32_t value) { wallet.Set(BankId::Heart, value); }
inline int64_t GetNextAutoSourceTime(const UserWallet& wallet, std::string_view id)
{
    return wallet.NextAutoSourceTimes().Or(id, 0);
}

struct BankUtility
{
    // The season pass makes room for 3 more hearts.
    static int32_t GetMaxCapacity(const CurrencyDef& currency, UserWallet& wallet, int64_t now);
};
