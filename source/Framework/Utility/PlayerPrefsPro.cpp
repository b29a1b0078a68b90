#include "Framework/Utility/PlayerPrefsPro.h"
#include "Engine/Base/Log.h"

bool PlayerPrefsPro::Save()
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
