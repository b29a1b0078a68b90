#include "Meta/Home/EggCounter.h"

#include "Common/Menu/MenuMessages.h"
#include "Common/Menu/Widgets/WalletCounter.h"
#include "Common/Progress/AreaLogic.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Storage/StorageTopics.h"

#include <algorithm>

void EggCounter::Created()
{
    _walletUpdates->Subscribe(Life(), [this](const DoneWalletUpdate&) { Refresh(); });
    _taskUpdates->Subscribe(Life(), [this](const DoneTaskUpdate&) { Refresh(); });
    _flights->Subscribe(Life(), [this](const RewardFlight& flight) { OnRewardFlight(flight); });
}

// The last win of an episode still brings its own currency, although the next one has begun.
void EggCounter::OnRewardFlight(const RewardFlight& flight)
{
    if (std::ranges::find(BankId::MergeCurrencies, flight.Id) == BankId::MergeCurrencies.end()) return;
    auto& counter = Owner().Get<WalletCounter>();
    if (flight.Step == RewardFlight::Phase::Start)
    {
        _wonCurrency = flight.Id;
        counter.SetCurrency(flight.Id);
        counter.HoldBack(flight.Amount);
    }
    else if (flight.Step == RewardFlight::Phase::End && flight.Id == _wonCurrency) MoveOn().Forget();
}

Task<> EggCounter::MoveOn()
{
    constexpr double TimeToRead = 1;  // seconds
    co_await Delay(TimeToRead, Life());
    _wonCurrency.clear();
    Refresh();
}

void EggCounter::Refresh()
{
    auto& counter = Owner().Get<WalletCounter>();
    if (!IsActive() || !_wonCurrency.empty() || counter.IsHeldBack()) return;
    if (const Area* episode = _areas->Item(_areaLogic->GetMergeEpisodeIndex()))
        counter.SetCurrency(episode->MergeItemKey);
}
