#include "Framework/Offline/OfflineApi.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Web/Device.h"
#include "Framework/Time/IOnlineTime.h"

namespace
{
void LogFailedRequest(const PendingOfflineRequest& request, const std::exception& error)
{
    const std::string argument = request.Document ? ToJson(*request.Document) : request.DTO.Text();
    Log::Error("Error: {0} {1} {2}", request.Func, request.Type, argument);
    Log::Exception(error, "sending a queued request");
}
}  // namespace

void OfflineApi::Init(PlayerPrefsPro& preferences, OfflineRequestCounter& counter,
    Topic<SaveOfflineData>& saveOfflineData, const IOnlineTime& onlineTime)
{
    _preferences = &preferences;
    _counter = &counter;
    _saveOfflineData = &saveOfflineData;
    _serverTime = &onlineTime;
}

double OfflineApi::GameTime() const { return Memory()->Loop().Time(); }

// ---- the queue ----

void OfflineApi::ReInitialize()
{
    Load();
    _nextSendTime = GameTime();
}

void OfflineApi::Load()
{
    _pendingRequests.clear();
    const std::string text = _preferences->GetString(SaveKey());
    if (text.empty()) return;
    try
    {
        const Json stored = Json::Parse(text);
        if (stored.IsNull()) throw BadData("a list is needed");
        FromJson(_pendingRequests, stored);
    }
    catch (const BadData&)
    {
        Log::Error("Json Data of {0} is corrupted.", ShortTypeName(typeid(*this)));
    }
    for (PendingOfflineRequest& request : _pendingRequests)
    {
        request.IsRestored = true;
        if (request.Stamp.Id.empty()) request.Stamp.Id = NewGuid();
        _counter->StayAfter(request.Index);
    }
}

void OfflineApi::Store() { _preferences->SetString(SaveKey(), ToJson(_pendingRequests, WithTypes)); }

// The cache saves the preferences together with its files, so that a request and its effect on the wallet reach the
// disk in one step.
void OfflineApi::Save()
{
    Store();
    _preferences->HoldForFrame();
    _saveOfflineData->Publish();
}

void OfflineApi::Dispose() { Store(); }  // the cache is disposed later, and saves once more

std::string OfflineApi::Enqueue(PendingOfflineRequest request)
{
    const std::string id = NewGuid();
    request.Index = _counter->GetCounter();
    request.Stamp = {id, _serverTime->UtcNowOffset()};
    _pendingRequests.push_back(std::move(request));
    Save();
    return id;
}

void OfflineApi::DropAllButLatest(const std::string& type, ptrdiff_t count)
{
    for (auto held = std::ranges::count(_pendingRequests, type, &PendingOfflineRequest::Type); held > count; --held)
        _pendingRequests.erase(std::ranges::find(_pendingRequests, type, &PendingOfflineRequest::Type));
}

int32_t OfflineApi::GetPendingRequestCount() const
{
    if (!_pendingRequests.empty()) return int32_t(_pendingRequests.size());
    return IsSendingRequest() ? 1 : -1;
}

const PendingOfflineRequest* OfflineApi::Pop() const
{
    return _pendingRequests.empty() ? nullptr : &_pendingRequests.front();
}

// ---- sending ----

void OfflineApi::FailUnknown(const PendingOfflineRequest& request)
{
    throw UnsendableRequest("Function " + request.Func + " not found");
}

Task<> OfflineApi::SendRequest()
{
    if (!_pendingRequests.empty() && !IsSendingRequest()) _sending = Attempt();
    return _sending;
}

// The queue may be read anew for another account during either wait.
Task<> OfflineApi::Attempt()
{
    co_await WaitUntil([this] { return GameTime() > _nextSendTime; }, Life());
    if (_pendingRequests.empty()) co_return;

    const std::string id = _pendingRequests.front().Stamp.Id;
    const Outcome outcome = co_await Send(_pendingRequests.front());
    if (!Exists()) co_return;
    _nextSendTime = GameTime() + (outcome == Outcome::TryAgain ? RetryPause : 0);
    if (outcome == Outcome::TryAgain) co_return;
    if (outcome == Outcome::Refused) _wasRefused = true;
    std::erase_if(_pendingRequests, [&](const PendingOfflineRequest& request) {
        return request.Stamp.Id == id || (outcome == Outcome::Refused && request.OnlyAfter == id);
    });
    Save();
}

Task<OfflineApi::Outcome> OfflineApi::Send(PendingOfflineRequest request)
{
    try
    {
        const Response response = co_await SendRequestToServer(request);
        if (response.IsSuccessful()) Log::Info("Successfully executed {0} on the server", request.Func);
        else if (response.IsFault()) Log::Info("Request was faulty. Error: {0}", response.ErrorMessage());
        else Log::Info("Failed To call {0} on server. Error: {1}", request.Func, response.ErrorMessage());
        co_return response.IsSuccessful() ? Outcome::Done : response.IsFault() ? Outcome::Refused : Outcome::TryAgain;
    }
    catch (const ResponseException& error)
    {
        if (error.IsFault()) Log::Info("Request was faulty2. Error: {0}", error.what());
        co_return error.IsFault() ? Outcome::Refused : Outcome::TryAgain;
    }
    catch (const UnsendableRequest& error)
    {
        LogFailedRequest(request, error);
        co_return Outcome::Refused;
    }
    catch (const std::exception& error)
    {
        LogFailedRequest(request, error);
        co_return Outcome::TryAgain;
    }
}
