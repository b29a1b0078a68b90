#include "Framework/Utility/PlayerPrefsPro.h"
#include "Engine/Base/Log.h"

bool PlayerPrefsPro::Save() { return _waitsForCache ? !_hasSaveFailed : Write(); }

bool PlayerPrefsPro::SaveWithCache()
{
    _waitsForCache = !Write();
    return !_waitsForCache;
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
        if (!std::exchange(_hasSaveFailed, true)) Log::Error("The preferences cannot be kept: {0}", error.what());
    }
    return !_hasSaveFailed;
}
