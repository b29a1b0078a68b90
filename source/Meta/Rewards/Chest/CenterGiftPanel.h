#pragma once
#include "Meta/Rewards/Chest/TournamentGiftPanel.h"

// A TournamentGiftPanel that keeps no entries while it is closed.
class CenterGiftPanel : public TournamentGiftPanel
{
public:
    void OnDisabled() override { SetPrizes({}); }
};
