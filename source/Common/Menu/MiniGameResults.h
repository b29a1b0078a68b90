#pragma once
#include "Framework/Bank/BankItem.h"

#include <vector>

// What the last mini-game paid, until the menu has shown it.
struct MiniGameResults
{
    bool HasResult = false;
    std::vector<BankItem> Results;

    void Clear() { *this = {}; }
};
