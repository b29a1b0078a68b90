#include "Meta/Madness/MadnessEventLogic.h"
#include "Common/Menu/UnseenPrizes.h"
#include "Common/Toolkit/BankItemExtension.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Events/EventManager.h"
#include "Framework/Time/IOnlineTime.h"

static std::vector<BankItem> TotalOf(const std::vector<PendingPrizeDTO>& prizes)
{
    std::vector<BankItem> total;
    for (const PendingPrizeDTO& prize : prizes) BankItemExtension::AddByIds(total, prize.Prize.Rewards);
    return total;
}

MadnessEventLogic::MadnessEventLogic(std::string eventId) : EventId(std::move(eventId))
{
    _loaded->Subscribe(Life(), [this](const DoneOnlineObjectLoad& load) {
        _refusedUntil = 0;  // it may be another account's data
        _left.reset();
        _following.Cancel();
        if (load.Successful) FollowWindow(_following.Begin()).Forget();
    });
}

Task<> MadnessEventLogic::FollowWindow(CancelToken token)
{
    const CancelSource following(token, Life());
    int64_t askedAt = _onlineTime->UtcNowOffset();
    co_await Initialize();
    while (true)
    {
        const int64_t change = NextWindowChange(askedAt);
        const auto isOutdated = [&] {
            const int64_t now = _onlineTime->UtcNowOffset();
            return now >= change || now < askedAt - IOnlineTime::Tolerance;
        };
        co_await WaitUntil(isOutdated, following.Token());
        askedAt = _onlineTime->UtcNowOffset();
        co_await Initialize();
        Changed.Publish();
    }
}

// A definition moves on to its next window only in the second after its end.
int64_t MadnessEventLogic::NextWindowChange(int64_t after) const
{
    const EventDef* def = ChestEventDef();
    if (!def || def->EndTs < after) return INT64_MAX;
    return after < def->StartTs ? def->StartTs : def->EndTs + 1;
}

Task<> MadnessEventLogic::Initialize()
{
    if (!_registering.IsPending()) _registering = RegisterInEvent();
    return _registering;
}

bool MadnessEventLogic::JoinLimitReached() const
{
    return !ChestEvent() && _onlineTime->UtcNowOffset() < _refusedUntil;
}

const UserEvent* MadnessEventLogic::ChestEvent() const { return _eventManager->GetUserEvent(EventId); }

Task<> MadnessEventLogic::RegisterInEvent()
{
    const auto found = _eventDefs->Events.find(EventId);
    if (found == _eventDefs->Events.end()) co_return;
    const int64_t now = _onlineTime->UtcNowOffset();
    found->second.UpdateEventTime(now);
    const bool isOpen = found->second.IsActive(now);
    const int64_t end = found->second.EndTs;

    // A record of another week's window does not count in this week's. After the clock was set back, it may be a later
    // one.
    const UserEvent* joined = ChestEvent();
    if (joined && (!isOpen || joined->EndTs <= now || joined->ActivationTs > end)) co_await LeaveClosedWindow();
    if (!isOpen || ChestEvent() || JoinLimitReached() || ReturnToWindow(end)) co_return;
    try
    {
        const Response joined = co_await Caught(_eventManager->RegisterInEvent(EventId));
        if (joined.Exception && joined.Exception->IsFault()) joined.ThrowIfFaulty();
    }
    catch (const std::exception& refusal)
    {
        Log::Warning("{0}", refusal.what());
        _refusedUntil = end;
        _eventManager->SyncUserEvent();  // it was finished, or joined on another device
    }
}

// A prize that was reached in time is not lost because the player had not come back to the menu yet.
Task<> MadnessEventLogic::LeaveClosedWindow()
{
    if (ChestEvent()->HasUnclaimedMission())
    {
        try
        {
            const PrizesResponse claimed = co_await Claim();
            if (!claimed.IsSuccessful() && !claimed.IsFault()) co_return;  // no network: the next look claims it
            _unseenPrizes->Add(EventId, TotalOf(claimed.Result));
        }
        catch (const std::exception& refusal)
        {
            Log::Warning("{0}", refusal.what());
        }
    }
    if (!ChestEvent()) co_return;  // its last level was claimed
    _left = *ChestEvent();
    _eventManager->DeleteUserEvent(EventId);
}

// After the clock was set back. The server still has what the player had reached.
bool MadnessEventLogic::ReturnToWindow(int64_t end)
{
    if (!_left || _left->EndTs != end) return false;
    _eventManager->RestoreUserEvent(*std::exchange(_left, {}));
    return true;
}

std::vector<BankItem> MadnessEventLogic::TakeLatePrizes() { return _unseenPrizes->Take(EventId); }

Task<std::vector<BankItem>> MadnessEventLogic::ClaimPrize() { co_return TotalOf((co_await Claim()).Result); }

Task<PrizesResponse> MadnessEventLogic::Claim()
{
    PrizesResponse claimed = co_await Caught(_eventManager->ClaimPrize(EventId, ""));
    if (claimed.IsSuccessful()) _eventManager->SyncUserEvent();
    co_return claimed;
}
