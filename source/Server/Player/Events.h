#pragma once
#include "Framework/Bank/BankItem.h"
#include "Framework/Events/UserEventList.h"
#include "Server/Calls/Call.h"

// The star chest, the login rewards and the timed events, by the rules that the game applies too.
namespace Server::Events
{
std::string GetAll(Call& call);
std::string GetJoinable(Call& call);
std::string Join(Call& call);
std::string Claim(Call& call);
std::string Skip(Call& call);

// A prize is granted by the call that wins it, so none is ever pending.
std::string GetPendingPrizes(Call& call);
std::string ClaimPendingPrizes(Call& call);

void AddRecord(Call& call, const std::vector<BankItem>& record);
}  // namespace Server::Events
