#include "Framework/Events/EventManager.h"
#include "Framework/Utility/MidnightUtility.h"

Task<Response> EventManager::AddRecord(std::vector<BankItem> records)
{
    Task<Response> adding = _recordApi->AddRecord(std::move(records));
    _needWalletUpdate->Publish();
    return adding;
}

Task<PrizesResponse> EventManager::ClaimPrize(std::string eventId, std::string missionId)
{
    int64_t midnight = MidnightUtility::GetMidNight(*_clock, _onlineTime->UtcNowOffset());
    return _eventsApi->Claim({std::move(eventId), std::move(missionId), midnight});
}

Task<Response> EventManager::ClaimPendingPrizes(std::vector<PendingPrizeDTO> pendingPrizes)
{
    Response response = co_await _prizeApi->Claim(std::move(pendingPrizes));
    SyncUserEvent();
    co_return response;
}

Task<Response> EventManager::RegisterInEvent(std::string eventId)
{
    Response joined = co_await _eventsApi->Join(JoinDTO(std::move(eventId), *_clock, _onlineTime->UtcNowOffset()));
    if (!joined.IsSuccessful()) co_return joined;
    co_return co_await _storageSyncer->Get(*_userEventList);
}

void EventManager::DeleteUserEvent(const std::string& eventId)
{
    _userEventList->DeleteUserEvent(eventId);
    _storageSyncer->Save(*_userEventList).Forget();
}

void EventManager::RestoreUserEvent(UserEvent event)
{
    _userEventList->ActiveEvents.insert_or_assign(event.Id, std::move(event));
    _storageSyncer->Save(*_userEventList).Forget();
}

void EventManager::SyncUserEvent()
{
    _needWalletUpdate->Publish();
    _needBundleUpdate->Publish();
    _needEventsUpdate->Publish();
}

Task<std::optional<ActiveEventsDTO>> EventManager::GetJoinableEvents()
{
    ResponseOf<ActiveEventsDTO> response = co_await _eventsApi->GetJoinableEvents();
    if (!response.IsSuccessful()) co_return std::nullopt;
    co_return std::move(response.Result);
}

Task<std::optional<std::vector<EventDef>>> EventManager::GetActiveEvents()
{
    std::optional<ActiveEventsDTO> joinable = co_await GetJoinableEvents();
    if (!joinable) co_return std::nullopt;
    co_return std::move(joinable->Events);
}

std::vector<UserEvent> EventManager::GetUserEvents() const
{
    std::vector<UserEvent> events;
    for (const auto& [id, event] : _userEventList->GetAll()) events.push_back(event);
    return events;
}
