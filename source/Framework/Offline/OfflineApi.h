#pragma once
#include "Engine/Data/Fields.h"
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Network/Response.h"
#include "Framework/Offline/IOfflineApi.h"
#include "Framework/Offline/OfflineRequestCounter.h"
#include "Framework/Offline/PendingOfflineRequest.h"
#include "Framework/Storage/StorageTopics.h"

struct IOnlineTime;

// The base of the services that make a change on the device at once and tell the server later. It keeps their requests
// in the preferences and sends the oldest when the OfflineApiManager says so. A request that the server refuses is
// dropped; one that does not get through stays first and is tried again after a pause.
class OfflineApi : public Object, public IOfflineApi, public IStart, public IDispose
{
public:
    static constexpr double RetryPause = 10;  // game seconds

    void Init(PlayerPrefsPro& preferences, OfflineRequestCounter& counter, Topic<SaveOfflineData>& saveOfflineData,
        const IOnlineTime& onlineTime);
    void Start() final { ReInitialize(); }
    void Dispose() final;

    void ReInitialize() final;
    void SetInitialized() final { _initialized = true; }
    int32_t GetPendingRequestCount() const final;
    bool TakeRefusal() final { return std::exchange(_wasRefused, false); }

    bool Initialized() const { return _initialized; }
    bool IsSendingRequest() const { return _sending.IsPending(); }  // also while it waits out a pause
    const PendingOfflineRequest* Pop() const;                       // the oldest, which stays; none when empty
    Task<> SendRequest();                                           // one attempt

protected:
    // A request that can never be sent. It is dropped, since it would hold back all others for ever.
    struct UnsendableRequest : std::logic_error
    {
        using std::logic_error::logic_error;
    };

    virtual std::string SaveKey() const = 0;
    virtual Task<Response> SendRequestToServer(PendingOfflineRequest request) = 0;  // must not change local data again

    // These answer the request's id, on which another may depend.
    template <class T> std::string EnqueueRequest(const T& parameter, std::string func, std::string onlyAfter = {})
    {
        return Enqueue({.Func = std::move(func),
            .DTO = Json::Parse(ToJson(parameter, WithTypes)),
            .Type = NameOfType<T>(),
            .OnlyAfter = std::move(onlyAfter)});
    }
    std::string Enqueue(PendingOfflineRequest request);
    void Save();                                                      // the queue, and with it every storage object
    void DropAllButLatest(const std::string& type, ptrdiff_t count);  // of the requests with that class of argument

    template <class T> static T Convert(const PendingOfflineRequest& request)
    {
        try
        {
            return FromJson<T>(request.DTO);
        }
        catch (const BadData& error)
        {
            throw UnsendableRequest(error.what());
        }
    }
    [[noreturn]] static void FailUnknown(const PendingOfflineRequest& request);

private:
    enum class Outcome { Done, Refused, TryAgain };

    template <class T> static std::string NameOfType()
    {
        return std::same_as<T, std::string> ? "String" : ShortTypeName(typeid(T));
    }
    double GameTime() const;
    void Load();
    void Store();
    Task<> Attempt();
    Task<Outcome> Send(PendingOfflineRequest request);

    PlayerPrefsPro* _preferences = nullptr;
    OfflineRequestCounter* _counter = nullptr;
    Topic<SaveOfflineData>* _saveOfflineData = nullptr;
    const IOnlineTime* _serverTime = nullptr;
    std::vector<PendingOfflineRequest> _pendingRequests;  // oldest first
    double _nextSendTime = 0;
    bool _initialized = false, _wasRefused = false;
    Task<> _sending;
};
