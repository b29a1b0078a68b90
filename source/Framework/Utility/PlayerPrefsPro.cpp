/*
 * Writes preferences at once or, during a hold, leaves that to SaveFrame; failures become a false
 * result.
 */
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Engine/Base/Log.h"

bool PlayerPrefsPro::Save() { return _waitsForFrame ? !_hasSaveFailed : Write(); }

bool PlayerPrefsPro::SaveFrame()
{
    // A failed write keeps the hold, so Save answers false until a later SaveFrame succeeds.
    _waitsForFrame = !Write();
    return !_waitsForFrame;
}

bool PlayerPrefsPro::Write()
{
    try
    {
        _preferences.Save();
        _hasSaveFailed = false;
    }
    catch (const std::exception& error)
    {
        // Only the first failure in a row is logged.
        if (!std::exchange(_hasSaveFailed, true)) Log::Error("The preferences cannot be kept: {0}", error.what());
    }
    return !_hasSaveFailed;
}
