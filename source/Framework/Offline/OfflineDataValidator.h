#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Offline/IOfflineApi.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Time/IOnlineTime.h"

// Brings device and server together once in a run: it lets the queues drop what is obsolete, releases them, waits until
// they are empty, and then takes over the server's wallet. It does so again after the clock was set back, and when the
// server has paid or taken something by itself.
class OfflineDataValidator : public Object, public ITick
{
public:
    static constexpr double RetryPause = 10;  // game seconds

    OfflineDataValidator(std::vector<IOfflineApi*> offlineApis, IStorageSync& sync, SyncUserWallet& syncUserWallet,
        UserWallet& userWallet, Topic<DoneWalletUpdate>& doneWalletUpdate, IOnlineTime& onlineTime);

    void Start();      // when the player's data are loaded
    void SyncAgain();  // takes over the wallet once more
    void Tick() override;
    bool ExistAnyPendingRequest() const;
    bool IsDone() const { return _state == ValidatorState::Done; }

private:
    enum class ValidatorState {
        NotInit,  // also while a step is under way
        ValidatePending,
        Wait,
        Sync,
        Pause,  // before the wallet is read once more
        Done
    };

    void WatchClock();
    Task<> AskTime();
    Task<> ValidatePendingRequests();
    Task<> SyncData();
    Task<bool> ReadServerWallet();

    std::vector<IOfflineApi*> _offlineApis;
    IStorageSync& _sync;
    SyncUserWallet& _syncUserWallet;
    UserWallet& _userWallet;
    Topic<DoneWalletUpdate>& _doneWalletUpdatePublisher;
    IOnlineTime& _onlineTime;
    ValidatorState _state = ValidatorState::NotInit;
    bool _isReadOutdated = false;  // the wallet that is on its way may have been read before that
    int64_t _lastTick = 0;         // Unix seconds
    Task<> _asking;                // for the time
};
