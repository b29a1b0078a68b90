/*
 * Saves the preferences at the end of a frame, then about a second later again, and also at once
 * on pausing or quitting. Only the timed save counts failures and tells the player.
 */
#include "App/ProgressKeeper.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Scope.h"
#include "Framework/Cache/OfflineStorageSync.h"

ProgressKeeper::ProgressKeeper()
{
    _paused->Subscribe(Life(), [this](const AppPaused&) { _preferences->Save(); });
    _quitting->Subscribe(Life(), [this](const AppQuitting&) { _preferences->Save(); });
}

Task<> ProgressKeeper::Run()
{
    while (true)
    {
        co_await At(Moment::FrameEnd, Life());  // after the cache, which saves requests together with their effects
        Save();
        co_await RealDelay(1, Life());
    }
}

void ProgressKeeper::Save()
{
    const bool hasFailed = !_preferences->Save() || (_cache && _cache->HasSaveFailed());
    constexpr int FailuresBetweenReminders = 60;
    // Failures 1, 61 and 121 in a row show the toast, so roughly one a minute; a success starts
    // the count anew.
    if (!hasFailed) _failures = 0;
    else if (_failures++ % FailuresBetweenReminders == 0) _toast->Show(_texts->GetText("CannotSaveProgress"));
}
