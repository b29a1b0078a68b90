#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Tasks/Task.h"

class IEventServices;
class RemoteConfigManager;

// Starts the outside services once, and tells when they may be used.
class AnalyticsServicesManager : public Object, public IStart
{
public:
    bool Ready() const { return _ready; }

private:
    void Start() override { StartServices().Forget(); }
    Task<> StartServices();

    Service<IEventServices> _services;
    Service<RemoteConfigManager> _remoteConfig;
    bool _ready = false;
};
