#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Events/UserEventList.h"
#include "Framework/Offline/IOfflineApi.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Time/IOnlineTime.h"

// Brings device and server together at the start: it releases the queues, waits until they are empty, and then takes
// over the server's wallet and events, which another device may have changed. It does so again after the clock was set
// back, after the server has refused a request, when it has paid or taken something by itself, when the player returns
// to the game, and every few minutes.
class OfflineDataValidator : public Object, public ITick
{
public:
    static constexpr double RetryPause = 10;  // game seconds

    OfflineDataValidator(std::vector<IOfflineApi*> offlineApis, std::vector<OnlineStorageObject*> allObjects);

    void Start();      // when the player's data are loaded
    void SyncAgain();  // takes over wallet and events once more
    void CatchUp();    // and documents and profile: the player may have gone on with another device
    void Tick() override;
    bool ExistAnyPendingRequest() const;
    bool IsDone() const { return _state == ValidatorState::Done; }

private:
    enum class ValidatorState {
        NotInit,  // also while a step is under way
        Wait,
        Sync,
        Pause,  // before the wallet is read once more
        Done
    };

    // The server's copy of the events, read beside the live one so that what is joined meanwhile is not lost.
    struct ServerEventList : UserEventList
    {
        bool OnlineGet() const override { return true; }
    };

    void WatchClock();
    Task<> AskTime();
    Task<> SyncData();
    Task<bool> ReadDocuments();
    Task<bool> ReadDocument(OnlineStorageObject& object);
    Task<bool> ReadServerWallet();
    Task<> SyncEvents();
    void SyncLater();
    Task<> SyncAfterPause();

    std::vector<IOfflineApi*> _offlineApis;
    std::vector<OnlineStorageObject*> _allObjects;
    Service<IStorageSync> _sync;
    Service<SyncUserWallet> _syncUserWallet;
    Service<UserWallet> _userWallet;
    ServerEventList _serverEvents;
    Service<UserEventList> _userEvents;
    Service<Topic<DoneWalletUpdate>> _doneWalletUpdatePublisher;
    Service<Topic<DoneEventsUpdate>> _doneEventsUpdate;
    Service<IOnlineTime> _onlineTime;
    ValidatorState _state = ValidatorState::NotInit;
    bool _isReadOutdated = false;  // the wallet that is on its way may have been read before that
    bool _areDocumentsOutdated = false;
    int64_t _lastTick = 0, _lastSync = 0;  // Unix seconds
    Task<> _asking;                        // for the time
    Task<> _pause;                         // before everything is taken over again
};
