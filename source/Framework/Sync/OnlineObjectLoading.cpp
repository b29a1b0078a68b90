#include "Framework/Sync/OnlineObjectLoading.h"
#include "Engine/Tasks/Waits.h"

OnlineObjectLoading::OnlineObjectLoading(std::vector<OnlineStorageObject*> onlineObjects)
    : _onlineObjects(std::move(onlineObjects))
{}

Task<bool> OnlineObjectLoading::LoadAllObjects() { return _loading = LoadAfter(_loading); }

Task<bool> OnlineObjectLoading::LoadAfter(Task<> earlier)
{
    co_await earlier.Ended();
    _calledError = false;
    const bool hasSession = co_await _connection->EnsureSession();
    if (!hasSession && !*_isOffline)
    {
        _doneOnlineObjectLoad->Publish({false});
        Log::Warning("Cannot Ensure Session");
        Error.Publish();
        co_return false;
    }

    Log::Info("Loading online objects");
    _loaded = 0;
    co_await (AsyncLoading ? LoadTogether() : LoadInTurn());
    if (_calledError) co_return false;
    if (hasSession) co_await WaitWhile([this] { return IsFirstReadRunning(); }, Life());
    OnComplete();
    co_return true;
}

Task<Response> OnlineObjectLoading::StartReading(OnlineStorageObject& object)
{
    Log::Info("Started loading {0}", ShortTypeName(typeid(object)));
    return ForceOnline ? _objectSync->OnlineGet(object) : _objectSync->Get(object);
}

Task<> OnlineObjectLoading::LoadTogether()
{
    const bool mayLackServer = *_isOffline && !ForceOnline;
    std::vector<Task<Response>> reads;
    for (OnlineStorageObject* object : _onlineObjects) reads.push_back(StartReading(*object));
    for (size_t i = 0; i < reads.size(); ++i)
    {
        try
        {
            // What only the server has must not keep an offline-first game from starting without it.
            const bool isNeeded = !mayLackServer || !_onlineObjects[i]->OnlineGet();
            if (isNeeded && !(co_await reads[i]).IsSuccessful())
            {
                Log::Warning("Cannot Load3: ");
                OnError();
            }
        }
        catch (const std::exception& error)
        {
            Log::Error("Error4: {0}", error.what());
            OnError();
        }
        CountOne();
    }
}

Task<> OnlineObjectLoading::LoadInTurn()
{
    for (OnlineStorageObject* object : _onlineObjects)
    {
        try
        {
            Task<Response> read = StartReading(*object);
            const bool isNeeded = ForceOnline || !object->OnlineGet();
            if (isNeeded && !(co_await read).IsSuccessful())
            {
                Log::Warning("Cannot Load1: {0}", object->GetRPC());
                co_return OnError();
            }
            CountOne();
        }
        catch (const std::exception& error)
        {
            Log::Error("Cannot Load2: {0}", object->GetRPC());
            Log::Error("Errr: {0}", error.what());
            OnError();
        }
    }
}

// The player's data that have no file yet are read in the background. A game that began without them would show an
// empty merge board and repeat its tutorials, and the late answer would overwrite what was done meanwhile.
bool OnlineObjectLoading::IsFirstReadRunning() const
{
    return std::ranges::any_of(_onlineObjects, [](const OnlineStorageObject* object) {
        return object->State == OnlineObjectState::Loading && object->IsPlayersOwn();
    });
}

void OnlineObjectLoading::CountOne() { Progress.Publish({++_loaded, Total()}); }

void OnlineObjectLoading::OnError()
{
    ForceOnline = false;
    _doneOnlineObjectLoad->Publish({false});
    if (!std::exchange(_calledError, true)) Error.Publish();
}

void OnlineObjectLoading::OnComplete()
{
    _saveOfflineData->Publish();
    _doneOnlineObjectLoad->Publish({true});
    Complete.Publish();
    ForceOnline = false;
}
