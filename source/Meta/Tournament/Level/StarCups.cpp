#include "Meta/Tournament/Level/StarCups.h"

#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"

void ResetStarCups(IBankApi& bank, const UserWallet& wallet, int kept)
{
    if (const int surplus = wallet[BankId::StarCup] - kept; surplus > 0)
        bank.Sink({BankItem{BankId::StarCup, surplus}, ReasonMeta("reset-star-cup")}).Forget();
}
