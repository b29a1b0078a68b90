#pragma once
#include "Framework/Bank/BankDef.h"
#include "Framework/Bank/BankItem.h"
#include "Framework/Bank/RuleViolation.h"
#include "Framework/Bank/UserWallet.h"
#include <span>

// What happens to a wallet. The game applies these rules at once and the server applies them again later, so both end
// with the same amounts. A change is made whole or not at all. Times are Unix seconds by the server's clock.
namespace WalletRules
{

// Adds the items; negative amounts are left out. "Infinite" before a currency makes the amount minutes of unlimited
// use, and fills the currency up. Throws RuleViolation for a bundle, whose contents only the server can roll.
void Source(UserWallet& wallet, const BankDef& def, std::span<const BankItem> items, int64_t now);

// Takes out of the list what is unlimited now and so costs nothing.
void DropUnlimited(UserWallet& wallet, std::vector<BankItem>& items, int64_t now);

// Removes the items, but for unlimited ones. Throws RuleViolation when the wallet is short of one, and for a bundle.
void Sink(UserWallet& wallet, const BankDef& def, std::vector<BankItem> items, int64_t now);

// Both come before a record is added like a source. A won level counts only if it is the player's next one: another
// device of theirs may have won it meanwhile, or started over. Crowns begin anew with every new level.
void CountOnlyNextLevel(const UserWallet& wallet, BankItemsDTO& record);
void ResetCrownsFor(UserWallet& wallet, std::span<const BankItem> record);

void ResetProgress(UserWallet& wallet);

// What a profile shows of the wallet, in the wallet's order.
std::vector<BankItem> Collectibles(const UserWallet& wallet, const BankDef& def);

bool RefillsByItself(const CurrencyDef& currency);

// One pass of the refill of such a currency; answers whether time has brought something. After a long absence it
// brings more than there is room for, and the next pass cuts that down.
bool Refill(UserWallet& wallet, const CurrencyDef& currency, int64_t now);

// The last time at which refills were counted, or one not long before it: what the timers tell.
int64_t LastPass(const UserWallet& wallet, const BankDef& def);

// Comes before a pass. When the clock was set back, unlimited periods go back with it, or they would last for so much
// longer.
void FollowClock(UserWallet& wallet, const BankDef& def, int64_t now);

// Brings every such currency to where further passes would leave it.
void RefillAll(UserWallet& wallet, const BankDef& def, int64_t now);

}  // namespace WalletRules
