#pragma once
#include "Framework/Bank/BankItem.h"
#include "Server/Calls/Call.h"

// What teammates have sent, until the player claims it.
namespace Server::Inventory
{
std::string Get(Call& call);
std::string Claim(Call& call);

void Give(Call& call, PlayerId receiver, const BankItem& item);  // from the caller
int64_t Count(Call& call, PlayerId player);
}  // namespace Server::Inventory
