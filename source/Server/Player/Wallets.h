#pragma once
#include "Framework/Bank/BankItem.h"
#include "Framework/Bank/UserWallet.h"
#include "Server/Calls/Call.h"

namespace Server
{
// A player's wallet out of the database, with what time has refilled since it was saved.
class StoredWallet : public UserWallet
{
public:
    StoredWallet(Call& call, PlayerId player);
    void Save();  // and brings the rankings up to date

private:
    Call& _call;
    PlayerId _player;
    int32_t _level, _crowns;  // as the rankings know them
};
}  // namespace Server

namespace Server::Wallets
{
std::string Get(Call& call);
std::string Source(Call& call);
std::string Sink(Call& call);

void Create(Call& call, PlayerId player);
BankItemsDTO ReadItems(const Call& call);  // within bounds
void Grant(Call& call, PlayerId player, const std::vector<BankItem>& items);
void Take(Call& call, PlayerId player, const std::vector<BankItem>& items);  // refuses when one is short
}  // namespace Server::Wallets
