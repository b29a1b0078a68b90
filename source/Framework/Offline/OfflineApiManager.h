#pragma once
#include "Engine/Services/Service.h"
#include <vector>

class OfflineApi;
class OfflineStorageSync;

// Sends the requests of all queues, one at a time, in the order in which they were made. None leaves before it is
// on the disk with its effects: else the next start would find a prize unclaimed that the server has paid.
class OfflineApiManager : public ITick
{
public:
    OfflineApiManager(std::vector<OfflineApi*> offlineApis, const OfflineStorageSync& cache)
        : _offlineApis(std::move(offlineApis)), _cache(cache)
    {}

    void Tick() override;

private:
    enum class State { Initializing, WaitForSend, Send };

    bool AllApiInitialized() const;
    bool AllApiIdle() const;
    void SendOldest();

    std::vector<OfflineApi*> _offlineApis;
    const OfflineStorageSync& _cache;
    State _state = State::Initializing;
};
