#include "Meta/Daily/DailyRewardDialog.h"

#include "Common/Dialogs/Toast.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Common/Network/NetworkCaller.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Base/Log.h"
#include "Engine/Tasks/Groups.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Meta/Daily/DailyButton.h"
#include "Meta/Daily/LoginEvents.h"
#include "Meta/Daily/MonthlyGiftItem.h"
#include "Meta/Daily/MonthlyRewardPanel.h"
#include "Meta/Rewards/GameRewardAnimations.h"
#include "Meta/Rewards/PrizesToCome.h"

void DailyRewardDialog::Created()
{
    AnimatedDialog::Created();
    _bank->Source(BankItemsDTO({"DailyLogin", 2})).Forget();  // each of a claim's two skips costs one
    OnPress(*_claimButton, [this] { return BtnClaimClicked(); });
}

void DailyRewardDialog::SetUI(DailyRewardState state, int64_t timeTs)
{
    ReadEvents();
    DrawWeek(state, timeTs, false);
    DrawMonth(state, false);
}

bool DailyRewardDialog::ReadEvents()
{
    const UserEvent *daily = _events->Daily(), *monthly = _events->Monthly();
    if (daily) _dailyEvent = *daily;
    if (monthly) _monthlyEvent = *monthly;
    return daily && monthly;
}

void DailyRewardDialog::DrawWeek(DailyRewardState state, int64_t timeTs, bool itemClaimed)
{
    const bool isReady = state == DailyRewardState::Ready;
    _txtHeader->SetText(_texts->GetText(isReady ? "DailyReward_RewardReady" : "DailyReward_ComeBackTomorrow"));
    _claimButton->Owner().SetActive(isReady);
    _timerPanel->SetActive(!isReady);
    (isReady ? DelayedActivateButton() : Timer(timeTs)).Forget();

    const int claimedDays = _dailyEvent.CurrentLevelIndex;
    const EventDef* week = _eventDefs->Get(HasJustEnded(claimedDays, state) ? _events->FinishedWeek() : _dailyEvent.Id);
    for (int day = 0; week && day < std::min(int(_daysUi.size()), week->LevelCount()); ++day)
        _daysUi[size_t(day)]->SetUi(day, week->GetLevel(day)->Rewards, StateOfDay(day, claimedDays, state),
            itemClaimed && day == claimedDays - 1);
}

void DailyRewardDialog::DrawMonth(DailyRewardState state, bool itemClaimed)
{
    if (const EventDef* month = _eventDefs->Get(_monthlyEvent.Id))
        _monthlyRewardPanel->SetPanel(*month, _monthlyEvent.CurrentLevelIndex, state, itemClaimed);
}

Task<> DailyRewardDialog::Timer(int64_t timeTs)
{
    co_await _txtTimer->Run(timeTs);
    SetUI(DailyRewardState::Ready, timeTs);
}

// The player shall see the month's bar move on before anything can be pressed.
Task<> DailyRewardDialog::DelayedActivateButton()
{
    _claimButton->Interactable = false;
    co_await Delay(1, Life());
    _claimButton->Interactable = true;
}

Task<> DailyRewardDialog::BtnClaimClicked()
{
    if (co_await IsDueByServer()) co_await Claim();
}

// Another device may have claimed today's reward, so the server's list decides.
Task<bool> DailyRewardDialog::IsDueByServer()
{
    const Response synced =
        co_await _caller->Invoke([this] { return _events->ReadFromServer(); }, ConnectionType::ForceRetryCancel);
    if (!synced.IsSuccessful()) Log::Warning("Cannot Sync event list");
    if (!synced.IsSuccessful() || !Exists()) co_return false;

    const bool hasEvents = ReadEvents();
    Log::Info("Claim Start");
    if (hasEvents && _events->SecondsUntilDue() <= 0) co_return true;

    TellNotReady();
    _eventUpdates->Publish();
    if (hasEvents) SetUI(DailyRewardState::Timer, _events->DueTime());
    co_return false;
}

Task<> DailyRewardDialog::Claim()
{
    const TouchBlock block(_loading);
    _claimButton->Interactable = false;
    const LoginEvents::Claimed claimed = co_await _events->Claim(_dailyEvent, _monthlyEvent);
    if (!claimed.Week)
    {
        Log::Warning("Cannot Skip Daily");
        co_return TellNotReady();
    }
    const int day = _dailyEvent.CurrentLevelIndex++;

    // The day's reward has been granted by now, and is shown whatever becomes of the month's.
    std::optional<int> monthDay;
    if (claimed.Month) monthDay = _monthlyEvent.CurrentLevelIndex++;
    else Log::Warning("Cannot Skip Monthly");
    _events->RememberClaim();
    _eventUpdates->Publish();

    // Whatever fails, no hidden dialog may stay behind: the menu's sequence waits for its end.
    const Task<> showing = ShowRewards(day, monthDay);
    co_await showing.Ended();
    _eventUpdates->Publish();
    Dispose();
    co_await showing;
}

Task<> DailyRewardDialog::ShowRewards(int day, std::optional<int> monthDay)
{
    DrawWeek(DailyRewardState::Claimed, _events->NextMidnight(), true);
    if (monthDay) DrawMonth(DailyRewardState::Claimed, true);
    const std::vector<BankItem> rewards =
        size_t(day) < _daysUi.size() ? _daysUi[size_t(day)]->Rewards() : std::vector<BankItem>();
    const Ref<MonthlyGiftItem> gift = monthDay ? _monthlyRewardPanel->FindGiftItem(*monthDay) : Ref<MonthlyGiftItem>();
    std::vector<BankItem> all = rewards;
    if (gift) all.insert(all.end(), gift->Rewards().begin(), gift->Rewards().end());
    const PrizesToCome prizesToCome(*_targets, all);

    co_await Delay(1, Life());
    co_await Hide();
    co_await FlyRewards(rewards);
    co_await _targets->LetLand();
    if (gift && !gift->Rewards().empty()) co_await _rewardAnimations->ShowChestDialog(gift->Chest(), gift->Rewards());
}

Task<> DailyRewardDialog::Hide()
{
    co_await PlayClosing(Life());
    Owner().SetActive(false);
}

// Several begin side by side: in the middle they would cover one another.
Task<> DailyRewardDialog::FlyRewards(std::vector<BankItem> rewards)
{
    constexpr float Apart = 280;  // units

    const SceneObject& middle = _rewardAnimations->Owner();
    Vector3 place = middle.Position();
    const float step = Apart * middle.WorldScale().X;
    place.X -= step * float(rewards.size() - 1) / 2;
    std::vector<Task<>> flights;
    for (const BankItem& reward : rewards)
    {
        const bool isTime = BankId::IsUnlimited(reward.Id) || reward.Id == BankId::MergeMagnet;
        flights.push_back(_rewardAnimations->SpawnRewardItem(reward.Id, isTime ? 1 : reward.Value,
            isTime ? reward.Value : 0, 1, {}, {}, rewards.size() > 1 ? std::optional(place) : std::nullopt));
        place.X += step;
        co_await Delay(0.1, Life());
    }
    co_await All(std::move(flights));
}

void DailyRewardDialog::TellNotReady() { _toast->Show(_texts->GetText("DailyRewardNotReady")); }

void DailyRewardDialog::Fields(FieldList& f)
{
    f.FIELDS(_daysUi, _claimButton, _txtHeader, _timerPanel, _txtTimer, _monthlyRewardPanel);
}
