#pragma once
#include "Common/Analytics/IRemoteValues.h"
#include "Engine/Base/Clock.h"
#include "Engine/Data/Json.h"
#include "Engine/Services/Service.h"
#include "Engine/Tasks/Task.h"

// When the game asks to be rated. Until the remote values have come, the defaults hold.
class RemoteConfigManager : public Object
{
public:
    Task<> FetchRemoteConfig();  // and activates what came
    bool ConfigLoaded() const { return !_values.IsNull(); }

    bool RATEME_ENABLED() const { return _values["RATEME_ENABLED"].AsBool(true); }
    int RATEME_FIRST_SHOW() const { return Whole("RATEME_FIRST_SHOW", 30); }
    int RATEME_INTERVAL() const { return Whole("RATEME_INTERVAL", 100); }

private:
    int Whole(std::string_view key, int byDefault) const;

    Service<IRemoteValues> _service;
    Service<const Clock> _clock;
    Json _values;
};
