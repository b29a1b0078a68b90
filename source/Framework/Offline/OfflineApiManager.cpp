#include "Framework/Offline/OfflineApiManager.h"
#include "Framework/Cache/OfflineStorageSync.h"
#include "Framework/Offline/OfflineApi.h"
#include <algorithm>

void OfflineApiManager::Tick()
{
    switch (_state)
    {
    case State::Initializing:
        if (AllApiInitialized()) _state = State::WaitForSend;
        break;
    case State::WaitForSend:
        if (AllApiIdle()) _state = State::Send;
        break;
    case State::Send:
        if (!_cache.IsAllSaved()) break;
        SendOldest();
        _state = State::WaitForSend;
        break;
    }
}

bool OfflineApiManager::AllApiInitialized() const
{
    return std::ranges::all_of(_offlineApis, &OfflineApi::Initialized);
}

bool OfflineApiManager::AllApiIdle() const { return std::ranges::none_of(_offlineApis, &OfflineApi::IsSendingRequest); }

void OfflineApiManager::SendOldest()
{
    OfflineApi* oldest = nullptr;
    for (OfflineApi* queue : _offlineApis)
        if (queue->Pop() && (!oldest || queue->Pop()->Index < oldest->Pop()->Index)) oldest = queue;
    if (oldest) oldest->SendRequest().Forget();
}
