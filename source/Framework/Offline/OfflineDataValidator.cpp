#include "Framework/Offline/OfflineDataValidator.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Users/MyProfile.h"

OfflineDataValidator::OfflineDataValidator(
    std::vector<IOfflineApi*> offlineApis, std::vector<OnlineStorageObject*> allObjects)
    : _offlineApis(std::move(offlineApis)), _allObjects(std::move(allObjects))
{}

void OfflineDataValidator::Start()
{
    for (IOfflineApi* queue : _offlineApis) queue->SetInitialized();
    _state = ValidatorState::Wait;
}

void OfflineDataValidator::SyncAgain()
{
    _isReadOutdated = true;
    if (IsDone() || _state == ValidatorState::Pause) _state = ValidatorState::Wait;
}

void OfflineDataValidator::CatchUp()
{
    _areDocumentsOutdated = true;
    SyncAgain();
}

// After a failure or a refusal. What the game then tries again, such as joining an event, may be refused again, in a
// circle.
void OfflineDataValidator::SyncLater()
{
    if (!_pause.IsPending()) _pause = SyncAfterPause();
}

Task<> OfflineDataValidator::SyncAfterPause()
{
    co_await Delay(RetryPause, Life());
    SyncAgain();
}

bool OfflineDataValidator::ExistAnyPendingRequest() const
{
    return std::ranges::any_of(_offlineApis, [](IOfflineApi* queue) { return queue->GetPendingRequestCount() > 0; });
}

// When time goes back, the device has seen hearts come back and unlimited boosters run out, in a future of which the
// server never hears. When it leaps ahead, the game has slept or somebody has set the device's clock: then the server's
// answer takes it back.
void OfflineDataValidator::WatchClock()
{
    const int64_t now = _onlineTime->UtcNowOffset();
    if (now < _lastTick - IOnlineTime::Tolerance) SyncAgain();
    else if (now > _lastTick + IOnlineTime::Tolerance && IsDone() && !_asking.IsPending()) _asking = AskTime();
    _lastTick = now;
}

Task<> OfflineDataValidator::AskTime()
{
    while (!(co_await _onlineTime->SyncTime()).IsSuccessful()) co_await Delay(RetryPause, Life());
}

void OfflineDataValidator::Tick()
{
    constexpr int64_t LongestWithoutSync = 5 * 60;  // seconds
    WatchClock();
    // Nobody tells of the player's return to a window that was never hidden.
    if (IsDone() && _lastTick >= _lastSync + LongestWithoutSync) CatchUp();
    for (IOfflineApi* queue : _offlineApis)
        if (queue->TakeRefusal()) SyncLater();
    // A request may be queued in the frame before the wallet is read, and the server's wallet would not show it.
    if (_state == ValidatorState::Wait || _state == ValidatorState::Sync)
    {
        if (ExistAnyPendingRequest()) _state = ValidatorState::Wait;
        else if (_state == ValidatorState::Wait) _state = ValidatorState::Sync;
        else SyncData().Forget();
    }
}

Task<> OfflineDataValidator::SyncData()
{
    _state = ValidatorState::NotInit;
    _isReadOutdated = false;
    const int32_t version = _userWallet->Version();
    const bool isRead = co_await ReadDocuments() && co_await ReadServerWallet();
    if (!isRead || _isReadOutdated || _userWallet->Version() != version || _userWallet->ChangesUnderWay > 0)
    {
        // One that is only outdated is read again at once, also when it becomes so during the pause.
        _state = ValidatorState::Pause;
        if (!isRead || !_isReadOutdated) co_await Delay(RetryPause, Life());
        if (_state == ValidatorState::Pause) _state = ValidatorState::Wait;
        co_return;
    }
    _userWallet->SyncWalletWithServer(*_syncUserWallet);
    _sync->Save(*_userWallet).Forget();
    _state = ValidatorState::Done;
    _lastSync = _lastTick;
    _doneWalletUpdatePublisher->Publish();
    co_await SyncEvents();
}

Task<> OfflineDataValidator::SyncEvents()
{
    const std::string before = ToJson(*_userEvents);
    const Response response = co_await _sync->OnlineGet(_serverEvents);
    if (!response.IsSuccessful() && !response.IsFault()) co_return SyncLater();
    if (response.RawResponse.empty()) co_return;
    // A late answer lacks what has happened since, also when the server knows of that by now.
    if (ExistAnyPendingRequest() || ToJson(*_userEvents) != before) co_return SyncAgain();
    if (ToJson<UserEventList>(_serverEvents) == before) co_return;
    _userEvents->ActiveEvents = _serverEvents.ActiveEvents;
    _userEvents->EventJoinTimes = _serverEvents.EventJoinTimes;
    _sync->Save(*_userEvents).Forget();
    _doneEventsUpdate->Publish();
}

// Before the wallet, whose change has the game look at everything anew. Of the documents only newer ones are taken.
Task<bool> OfflineDataValidator::ReadDocuments()
{
    if (!std::exchange(_areDocumentsOutdated, false)) co_return true;
    for (OnlineStorageObject* object : _allObjects)
    {
        const bool isWanted = dynamic_cast<StorageObject*>(object) || dynamic_cast<MyProfile*>(object);
        if (!isWanted || co_await ReadDocument(*object)) continue;
        _areDocumentsOutdated = true;
        co_return false;
    }
    co_return true;
}

// Whether the server has answered. One answer that can never be read must not keep the wallet from the player.
Task<bool> OfflineDataValidator::ReadDocument(OnlineStorageObject& object)
{
    try
    {
        auto* document = dynamic_cast<StorageObject*>(&object);
        const uint64_t version = document ? document->VersionNo : 0;
        const Response response = co_await _sync->OnlineGet(object);
        // At once, since the wallet may be long in coming: an open merge board saves no move until it is drawn anew.
        if (document && document->VersionNo != version) _doneWalletUpdatePublisher->Publish();
        co_return response.IsSuccessful() || response.IsFault();
    }
    catch (const std::exception& error)
    {
        Log::Exception(error, "reading the server's answer to " + object.GetRPC());
        co_return true;
    }
}

// An answer that is empty or does not fit counts as a read, but must not take the place of the player's wallet.
Task<bool> OfflineDataValidator::ReadServerWallet()
{
    try
    {
        _syncUserWallet->Clear();
        const Response response = co_await _sync->OnlineGet(*_syncUserWallet);
        co_return response.IsSuccessful() && !_syncUserWallet->Wallet.empty();
    }
    catch (const std::exception& error)
    {
        Log::Exception(error, "reading the server's wallet");
        co_return false;
    }
}
