#pragma once
#include "Framework/Bank/BankItem.h"

class Scope;

// For tours and developers: amounts like "Level=30,Coin=50". "Level=LastLevel" means the end of the road, and
// "Level=LastLevel-1" the level before. Anything else throws std::invalid_argument.
std::vector<BankItem> ReadAmounts(const Scope& project, const std::string& text);

// Brings the wallet to these amounts the way any change is made, so that the server agrees.
void SetWallet(Scope& project, const std::vector<BankItem>& amounts);

// Brings a new player's wallet to these amounts. One who begins with a level or a crown has played the warm-ups, unless
// the amounts say otherwise.
void SetStartingWallet(Scope& project, std::vector<BankItem> amounts);
