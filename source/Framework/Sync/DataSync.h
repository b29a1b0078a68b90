#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageSync.h"

// Answers each TNeed by reading a storage object from the server again, and tells of a success with TDone.
template <class TNeed, class TDone, class TData> class DataSync : public Object, public IStart
{
public:
    static constexpr int RetryCount = 5;

    void Start() override
    {
        _needSub->Subscribe(Life(), [this](const TNeed&) { OnNeedReceived().Forget(); });
    }

private:
    Task<> OnNeedReceived()
    {
        const std::string need = ShortTypeName(typeid(TNeed));
        _saveOfflineData->Publish();
        Log::Info("{0} has been received.", need);
        for (int attempt = 0; attempt < RetryCount && Exists(); ++attempt)
        {
            if (!(co_await _sync->OnlineGet(*_data)).IsSuccessful()) continue;
            Log::Info("{0} update was successful. Firing {1}.", need, ShortTypeName(typeid(TDone)));
            _donePub->Publish();
            _saveOfflineData->Publish();
            co_return;
        }
    }

    Service<Topic<TNeed>> _needSub;
    Service<Topic<TDone>> _donePub;
    Service<TData> _data;
    Service<IStorageSync> _sync;
    Service<Topic<SaveOfflineData>> _saveOfflineData;
};
