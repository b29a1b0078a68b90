#pragma once
#include "Common/Toolkit/BankItemExtension.h"
#include "Framework/Bank/BankItem.h"
#include "Meta/Rewards/FlightTargets.h"

// Coins, gems and unlimited hearts that the wallet holds already, and that will be seen to land one prize after the
// other. Until then the counters leave them out; they are released however the presentation ends. Make it as soon as
// the prizes are granted.
class PrizesToCome
{
public:
    PrizesToCome(FlightTargets& targets, std::span<const BankItem> prizes) : _targets(targets)
    {
        using BankItemExtension::AmountOf;
        _targets.Announce(
            AmountOf(BankId::Coin, prizes), AmountOf(BankId::Gem, prizes), AmountOf(BankId::InfiniteHeart, prizes));
    }
    PrizesToCome(const PrizesToCome&) = delete;
    ~PrizesToCome() { _targets.EndAnnouncement(); }

private:
    FlightTargets& _targets;
};
