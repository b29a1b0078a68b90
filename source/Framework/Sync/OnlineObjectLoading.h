#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Network/IConnection.h"
#include "Framework/Network/NetworkSettings.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageSync.h"

struct LoadingProgress
{
    int Loaded = 0, Total = 0;
};
struct LoadingComplete
{};
struct LoadingError
{};

// Reads every storage object at the start, and again after a failure or a switch of accounts.
class OnlineObjectLoading : public Object
{
public:
    explicit OnlineObjectLoading(std::vector<OnlineStorageObject*> onlineObjects);

    bool ForceOnline = false;  // the next loading takes everything from the server
    bool AsyncLoading = true;  // all reads start at once; else one after the other

    Topic<LoadingProgress> Progress;  // in the order of the objects
    Topic<LoadingComplete> Complete;
    Topic<LoadingError> Error;  // at the first failure of a loading

    Task<bool> LoadAllObjects();  // whether it completed; it begins when an earlier one has ended
    int Loaded() const { return _loaded; }
    int Total() const { return int(_onlineObjects.size()); }

private:
    Task<bool> LoadAfter(Task<> earlier);
    Task<> LoadTogether();
    Task<> LoadInTurn();
    Task<Response> StartReading(OnlineStorageObject& object);
    bool IsFirstReadRunning() const;
    void CountOne();
    void OnError();
    void OnComplete();

    std::vector<OnlineStorageObject*> _onlineObjects;
    Service<IStorageSync> _objectSync;
    Service<IConnection> _connection;
    Service<Topic<SaveOfflineData>> _saveOfflineData;
    Service<Topic<DoneOnlineObjectLoad>> _doneOnlineObjectLoad;
    Service<const IsOffline> _isOffline;
    Task<bool> _loading;
    int _loaded = 0;
    bool _calledError = false;
};
