#pragma once
#include "Common/Level/LevelsData.h"
#include "Framework/Bank/BankItem.h"
#include <limits>
#include <optional>

class UserWallet;

// What a won level counts for.
struct WinFacts
{
    static constexpr int OutOfReach = std::numeric_limits<int>::max();
    enum class Kind : uint8_t { Tutorial, Regular, Stage };  // Stage: after the last regular level

    Kind Level{};
    int LevelNo = 0;        // regular levels done before this one
    int TutorialLevel = 0;  // tutorial levels done before this one
    bool IsFirstRegular = false;
    DifficultyPrize Prize;
    int PrizeFactor = 1;                                         // 2 while prizes count double
    int TournamentUnlock = OutOfReach, PassUnlock = OutOfReach;  // levels at which their items begin to count
    std::string MergeItemKey;
    bool UnlocksMergePrize = false;
    int Propellers = 0, Greens = 0;  // made for the running event; 0 when none runs
    std::optional<int> Streak;       // after a win at the first try: how many in a row
};

// The items that are added to the wallet, in the order in which the server expects them.
std::vector<BankItem> RecordOfWin(const WinFacts& facts, const UserWallet& wallet);
