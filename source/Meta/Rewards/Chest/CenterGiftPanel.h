#pragma once
#include "Meta/Rewards/Chest/TournamentGiftPanel.h"

// The same, but it keeps no entries while it is closed.
class CenterGiftPanel : public TournamentGiftPanel
{
private:
    void Close() override;
};
