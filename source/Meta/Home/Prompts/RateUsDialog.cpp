#include "Meta/Home/Prompts/RateUsDialog.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Shop/Store/IStoreIntent.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/PlayerPrefsPro.h"

void RateUsDialog::Started()
{
    OnPressOnce(*_btnRate, [this] { return ExecuteRateTask(); });
    OnPressOnce(*_btnNotNow, [this] { return ExecuteNotNowTask(); });
}

Task<> RateUsDialog::ExecuteRateTask()
{
    _bank->Source(BankItemsDTO({RatedId, 1})).Forget();
    _store->OpenCommentsPage();
    return CloseAnimatedAsync();
}

Task<> RateUsDialog::ExecuteNotNowTask()
{
    _preferences->SetString(PutOffTimeKey, std::to_string(_onlineTime->UtcNowOffset()));
    _preferences->SetInt(PutOffLevelKey, (*_wallet)[BankId::Level]);
    _preferences->Save();
    return CloseAnimatedAsync();
}
