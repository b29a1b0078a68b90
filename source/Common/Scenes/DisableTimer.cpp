#include "Common/Scenes/DisableTimer.h"

// The timer starts from the beginning when the object is shown again.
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
