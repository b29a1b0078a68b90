#pragma once
#include "Framework/Bank/BankItem.h"

// What the last level left for the menu to show.
struct LevelResults
{
    bool HasResult = false;  // some level has ended since the game was started
    bool Win = false;
    int LevelIndex = 0;             // CurrentLevel::Level of the last level that was opened
    std::vector<BankItem> Results;  // what it earned; a copy: the record itself may still be sent
    bool X2 = false;                // rewards were multiplied
    bool HasMergePrize = false;
};
