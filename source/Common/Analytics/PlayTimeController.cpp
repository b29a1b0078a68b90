#include "Common/Analytics/PlayTimeController.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/IBankApi.h"

Task<> PlayTimeController::CountMinutes()
{
    for (;;)
    {
        co_await Delay(60, Life());
        _bankApi->Source(BankItem{"PlayTime", 1}).Forget();
    }
}
