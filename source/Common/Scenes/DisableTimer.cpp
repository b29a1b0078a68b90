#include "Common/Scenes/DisableTimer.h"

// Shown again, it has all of its time again.
void DisableTimer::OnDisabled()
{
    _shown.Cancel();
    _shown.Renew();
}

Task<> DisableTimer::Run(CancelToken until)
{
    co_await Delay(_time, until);
    Owner().SetActive(false);
}
