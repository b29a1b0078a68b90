#pragma once
#include "Framework/Bank/BankItem.h"

class Scope;

// For tours and developers: the amounts that --wallet asks for.
std::vector<BankItem> ReadAmounts(const std::string& text);  // "Level=30,Coin=50"; throws std::invalid_argument

// Brings the wallet to these amounts the way any change is made, so that the server agrees.
void SetWallet(Scope& project, const std::vector<BankItem>& amounts);

// Brings a new player's wallet to these amounts. One who begins with a level or a crown has played the warm-ups, unless
// the amounts say otherwise.
void SetStartingWallet(Scope& project, std::vector<BankItem> amounts);
