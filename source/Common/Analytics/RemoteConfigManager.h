#pragma once
#include "Engine/Base/Clock.h"
#include "Engine/Data/Json.h"
#include "Engine/Tasks/Task.h"

class Assets;

// The outside service that holds values which the operators change without a new build.
class IRemoteValues
{
public:
    virtual Task<std::optional<Json>> Fetch() = 0;  // by key, never from a cache; none when it failed

protected:
    ~IRemoteValues() = default;
};

// Stands in for that service: the values come from an asset.
class AuthoredRemoteValues : public Object, public IRemoteValues
{
public:
    explicit AuthoredRemoteValues(const Assets& assets) : _assets(assets) {}
    Task<std::optional<Json>> Fetch() override;

private:
    const Assets& _assets;
};

// When the game asks to be rated. Until the remote values have come, the defaults hold.
class RemoteConfigManager : public Object
{
public:
    RemoteConfigManager(IRemoteValues& service, const Clock& clock) : _service(service), _clock(clock) {}

    Task<> FetchRemoteConfig();  // and activates what came
    bool ConfigLoaded() const { return !_values.IsNull(); }

    bool RATEME_ENABLED() const { return _values["RATEME_ENABLED"].AsBool(true); }
    int RATEME_FIRST_SHOW() const { return Whole("RATEME_FIRST_SHOW", 30); }
    int RATEME_INTERVAL() const { return Whole("RATEME_INTERVAL", 100); }

private:
    int Whole(std::string_view key, int byDefault) const;

    IRemoteValues& _service;
    const Clock& _clock;
    Json _values;
};
