#pragma once
#include "Engine/Services/Service.h"
#include <vector>

class OfflineApi;

// Sends the requests of all queues, one at a time, in the order in which they were made.
class OfflineApiManager : public ITick
{
public:
    explicit OfflineApiManager(std::vector<OfflineApi*> offlineApis) : _offlineApis(std::move(offlineApis)) {}

    void Tick() override;

private:
    enum class State { Initializing, WaitForSend, Send };

    bool AllApiInitialized() const;
    bool AllApiIdle() const;
    void SendOldest();

    std::vector<OfflineApi*> _offlineApis;
    State _state = State::Initializing;
};
