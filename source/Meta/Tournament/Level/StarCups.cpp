#include "Meta/Tournament/Level/StarCups.h"

#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"

void ResetStarCups(IBankApi& bank, const UserWallet& wallet, int kept)
{
    constexpr char StarCup[] = "StarCup";
    if (const int surplus = wallet[StarCup] - kept; surplus > 0)
        bank.Sink({BankItem{StarCup, surplus}, {{"reason", "reset-star-cup"}}}).Forget();
}
