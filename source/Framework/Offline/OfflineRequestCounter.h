#pragma once
#include "Engine/Services/Service.h"
#include "Framework/Utility/PlayerPrefsPro.h"

// Numbers the requests of all queues in the order in which they are made, across runs.
class OfflineRequestCounter
{
public:
    OfflineRequestCounter();

    uint64_t GetCounter();
    void StayAfter(uint64_t index);  // of a stored request, in case the stored counter was lost

private:
    static constexpr const char* Key = "OfflineRequestCounter";

    Service<PlayerPrefsPro> _preferences;
    uint64_t _requestCounter = 0;
};
