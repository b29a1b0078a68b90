#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"

class IStorageSync;
class UserABTestList;
struct DoneABTestUpdate;

// Tells everybody, once, that the player's groups are known; until then it keeps asking the server for them.
class ABTestReporter : public Object, public IStart
{
public:
    ABTestReporter(Topic<DoneABTestUpdate>& updated, UserABTestList& abTestList, IStorageSync& sync)
        : _updated(updated), _abTestList(abTestList), _sync(sync)
    {}

private:
    void Start() override { Report().Forget(); }
    Task<> Report();

    Topic<DoneABTestUpdate>& _updated;
    UserABTestList& _abTestList;
    IStorageSync& _sync;
};
