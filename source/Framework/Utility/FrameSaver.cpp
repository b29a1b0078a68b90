#include "Framework/Utility/FrameSaver.h"
#include "Engine/Tasks/Waits.h"

Task<> FrameSaver::SaveSoon()
{
    _isWanted = true;
    if (!_saving.IsPending()) _saving = SaveBeforeDrawing();
    return _saving;
}

// Not at once: a save is often asked for just before the change that it shall keep.
Task<> FrameSaver::SaveBeforeDrawing()
{
    co_await At(Moment::Late, Life());
    SaveNow();
    if (_hasFailed && !_retrying.IsPending()) _retrying = Retry();
}

Task<> FrameSaver::Retry()
{
    constexpr double Pause = 2;  // seconds
    while (_hasFailed)
    {
        co_await RealDelay(Pause, Life());
        co_await SaveSoon();
    }
}

void FrameSaver::SaveNow()
{
    if (!_isWanted) return;
    _hasFailed = !_save();
    _isWanted = _hasFailed;
}
