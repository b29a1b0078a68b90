#include "Meta/Rewards/Chest/CenterGiftPanel.h"

void CenterGiftPanel::Close()
{
    SetPrizes({});
    TournamentGiftPanel::Close();
}
