#pragma once
#include <cstdint>

// A queue of requests that wait for the server.
class IOfflineApi
{
public:
    virtual ~IOfflineApi() = default;

    virtual void ReInitialize() = 0;                     // reads the queue from the preferences again
    virtual void SetInitialized() = 0;                   // it may be sent from now on
    virtual int32_t GetPendingRequestCount() const = 0;  // -1 when it is empty and idle
    virtual bool TakeRefusal() = 0;  // whether the server has refused a request since this was last asked
};
