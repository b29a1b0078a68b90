#pragma once
#include "Engine/Tasks/Task.h"
#include "Framework/Bank/BankItem.h"
#include "Framework/Bank/UserBundleList.h"
#include "Framework/Network/CallRepeater.h"

// The only way to change the player's wallet, which shows each change at once. Every record of items says why under
// "reason", and changes that belong to a level name it under "level".
class IBankApi
{
public:
    virtual ~IBankApi() = default;

    virtual Task<ResponseOf<std::string>> BundleSource(BundleSourceDTO dto) = 0;
    virtual Task<Response> BundleOpen(std::string id) = 0;
    virtual Task<Response> BundleForceOpen(std::string id) = 0;
    virtual Task<Response> BundleActivate(std::string id) = 0;
    virtual Task<Response> BundleReduceUnlockTime(ReduceTimeDTO dto) = 0;

    // Source adds and Sink removes. Without "send" the server has made the change already, with another call.
    virtual Task<Response> Source(BankItemsDTO items, bool send = true) = 0;
    virtual Task<Response> Sink(BankItemsDTO items, bool send = true) = 0;
    // Takes the price and adds the goods: both or neither, also when the game is killed on the way. It ends when the
    // wallet shows the goods. With a repeater the player may give up, and then nothing is taken.
    virtual Task<Response> Exchange(BankItemsDTO price, BankItemsDTO goods, CallRepeater repeater = {}) = 0;
    virtual Task<Response> CurrenciesSource(BankItemsDTO items) { return Source(std::move(items)); }
    virtual Task<Response> CurrenciesSink(BankItemsDTO items) { return Sink(std::move(items)); }
    virtual Task<Response> CollectiblesSource(BankItemsDTO items) { return Source(std::move(items)); }
    virtual Task<Response> ItemsSource(BankItemsDTO items) { return Source(std::move(items)); }
    virtual Task<Response> ItemsSink(BankItemsDTO items) { return Sink(std::move(items)); }

    virtual Task<Response> ResetProgress() = 0;
};
