#include "Meta/Home/Prompts/WelcomeBackController.h"

#include "Framework/Bank/SetAmount.h"
#include "Framework/Time/IOnlineTime.h"
#include "Meta/Rewards/GameRewardAnimations.h"

Task<> WelcomeBackController::ShowPrizes()
{
    constexpr const char* LastVisit = "LoginTs";  // in the wallet, in hours since 1970
    constexpr int64_t Hour = 3600;
    if (std::exchange(_started, true)) co_return;

    const int64_t now = _onlineTime->UtcNowOffset(), lastHour = std::max(0, (*_wallet)[LastVisit]);
    SetAmount(*_bank, *_wallet, LastVisit, now / Hour).Forget();
    if (lastHour == 0 || now - lastHour * Hour < _def->Duration) co_return;

    // The absence is used up already, so the prize must not depend on its chest.
    _bank->Source(BankItemsDTO(_def->Prizes).OnlyWhile(LastVisit, int32_t(now / Hour))).Forget();
    co_await _rewards->ShowChestDialog(_def->Chest, _def->Prizes, "WelcomeBack");
}
