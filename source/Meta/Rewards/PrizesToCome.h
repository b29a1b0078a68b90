#pragma once
#include "Framework/Bank/BankItem.h"
#include "Meta/Rewards/FlightTargets.h"

#include <span>

// Coins, gems and unlimited hearts that the wallet holds already, and that will be seen to land one prize after the
// other. Until then the counters leave them out; they are released however the presentation ends. Make it as soon as
// the prizes are granted.
class PrizesToCome
{
public:
    PrizesToCome(FlightTargets& targets, std::span<const BankItem> prizes) : _targets(targets)
    {
        _targets.Announce(
            AmountIn(prizes, BankId::Coin), AmountIn(prizes, BankId::Gem), AmountIn(prizes, BankId::InfiniteHeart));
    }
    PrizesToCome(const PrizesToCome&) = delete;
    ~PrizesToCome() { _targets.EndAnnouncement(); }

private:
    static int64_t AmountIn(std::span<const BankItem> prizes, std::string_view id)
    {
        int64_t amount = 0;
        for (const BankItem& prize : prizes) amount += prize.Id == id ? prize.Value : 0;
        return amount;
    }

    FlightTargets& _targets;
};
