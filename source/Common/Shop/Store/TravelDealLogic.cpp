#include "Common/Shop/Store/TravelDealLogic.h"
#include "Common/Shop/Store/OfferMarks.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Tournament/TournamentTimes.h"

bool TravelDealLogic::IsTravelDealActive() const
{
    return (*_wallet)[OfferMark::TravelDeal] <= 0 && (*_wallet)[BankId::Level] >= UNLOCK_LEVEL &&
           IsTravelDealTimerActive();
}

bool TravelDealLogic::IsTravelDealTimerActive() const
{
    const int64_t left = GetSalesEndTime() - _onlineTime->UtcNowOffset();
    return left >= 0 && left <= 3 * Day;
}

int64_t TravelDealLogic::GetSalesEndTime() const { return _tournamentTime->GetEndTs(_onlineTime->UtcNowOffset()); }
