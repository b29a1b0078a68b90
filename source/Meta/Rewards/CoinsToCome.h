#pragma once

#include "Framework/Bank/BankItem.h"
#include "Meta/Rewards/FlightTargets.h"

#include <span>

inline int64_t CoinsIn(std::span<const BankItem> prizes)
{
    int64_t coins = 0;
    for (const BankItem& prize : prizes) coins += IsCoin(prize) ? prize.Value : 0;
    return coins;
}

// Coins that the wallet holds already, and that will be seen to land one prize after the other. Until then the counters
// leave them out; they are released however the presentation ends. Make it as soon as the prizes are granted.
class CoinsToCome
{
public:
    CoinsToCome(FlightTargets& targets, int64_t amount) : _targets(targets) { _targets.AnnounceCoins(amount); }
    CoinsToCome(const CoinsToCome&) = delete;
    ~CoinsToCome() { _targets.EndAnnouncement(); }

private:
    FlightTargets& _targets;
};
