#pragma once
#include "Common/Menu/MenuWorld.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Utility/Serialization.h"
#include "Server/Hosting/InProcessServer.h"

// The whole game's services, and what its server hears of the wallet.
struct ShopWorld : MenuWorld
{
    using Changes = std::vector<std::string>;

    void SetUp() override
    {
        MenuWorld::SetUp();
        TakeWalletCalls();
    }

    void Grant(BankItem item)
    {
        Wait(Get<IBankApi>().Source(std::move(item)));
        TakeWalletCalls();
    }

    // Those since the last time, each as "sink Coin 450; reason=BuyHeart".
    Changes TakeWalletCalls()
    {
        Step(300);  // the queue is sent in the background
        Changes changes;
        for (const auto& call : std::exchange(Get<Server::InProcessServer>().Calls, {}))
        {
            if (!call.Name.starts_with("generic_")) continue;
            const auto change = Serialization::Deserialize<BankItemsDTO>(std::string_view(call.Payload));
            std::string line = call.Name.substr(call.Name.find('_') + 1);
            for (const BankItem& item : change.Items) line += Format(" {0} {1}", item.Id, item.Value);
            for (const auto& [key, value] : change.Meta) line += Format("; {0}={1}", key, value);
            changes.push_back(line);
        }
        return changes;
    }
};
