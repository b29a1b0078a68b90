#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"

class IStorageSync;
class UserABTestList;
struct DoneABTestUpdate;

// Tells everybody, once, that the player's groups are known; until then it keeps asking the server for them.
class ABTestReporter : public Object, public IStart
{
private:
    void Start() override { Report().Forget(); }
    Task<> Report();

    Service<Topic<DoneABTestUpdate>> _updated;
    Service<UserABTestList> _abTestList;
    Service<IStorageSync> _sync;
};
