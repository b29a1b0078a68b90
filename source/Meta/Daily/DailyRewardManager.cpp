#include "Meta/Daily/DailyRewardManager.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Common/Menu/Widgets/FeatureLock.h"
#include "Common/Network/NetworkCaller.h"
#include "Engine/Base/Log.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Meta/Daily/LoginEvents.h"

void DailyRewardManager::Created()
{
    const auto check = [this](const auto&) { CheckEvent().Forget(); };
    _eventUpdates->Subscribe(Life(), check);
    _menuOpened->Subscribe(Life(), check);
    _resumed->Subscribe(Life(), check);
}

void DailyRewardManager::Started()
{
    OnPress(*_btnOpenDialog, [this] { return OpenDailyRewardDialog(); });
    CheckEvent().Forget();
}

Task<> DailyRewardManager::CheckEvent()
{
    const bool isOpen = _lock->Show({.OpensAt = UnlockLevel, .Shown = UnlockLevel + 1}) == FeatureLock::State::Open;
    IsAvailable = isOpen && co_await _events->JoinMissing();
    if (IsAvailable) co_return SetObject();

    Log::Info("Daily Event Not Found so return2");
    _events->FirstSeen = true;
    DisableAllPanels();
    Owner().SetActive(!isOpen);
}

void DailyRewardManager::SetObject()
{
    const bool isJoined = _events->Daily() != nullptr;
    Owner().SetActive(isJoined);
    if (!isJoined) return Log::Warning("Daily Event Not Found so return");  // joined, but the list is yet to be read

    _timeTS = _events->DueTime();
    if (_events->SecondsUntilDue() <= 1) return ShowPanel(DailyRewardState::Ready);
    _events->FirstSeen = true;
    ShowPanel(_events->WasClaimedJustNow() ? DailyRewardState::Claimed : DailyRewardState::Timer);
    TimerShow(_timeTS).Forget();
}

void DailyRewardManager::ShowPanel(DailyRewardState state)
{
    _currentState = state;
    _txtTimer->Stop();
    _readyPanel->SetActive(state == DailyRewardState::Ready);
    _claimedPanel->SetActive(state == DailyRewardState::Claimed);
    _timerPanel->SetActive(state == DailyRewardState::Timer);
}

void DailyRewardManager::DisableAllPanels()
{
    _txtTimer->Stop();
    for (const Ref<SceneObject>& panel : {_readyPanel, _claimedPanel, _timerPanel}) panel->SetActive(false);
}

Task<> DailyRewardManager::TimerShow(int64_t endTime)
{
    co_await _txtTimer->Run(endTime);
    co_await CheckEvent();
}

// The level that unlocks the reward belongs to its tutorial, which leads to the dialog anyway.
Task<bool> DailyRewardManager::AutoOpenDialog()
{
    if (_events->FirstSeen || (*_wallet)[BankId::Level] <= UnlockLevel) co_return false;
    if (!IsAvailable || !_events->Daily() || _events->SecondsUntilDue() > 0) co_return false;

    _events->FirstSeen = true;
    Ref<DailyRewardDialog> dialog;
    {
        const TouchBlock block(_loading);
        co_await WaitWhile([this] { return _loading->IsActive(); }, Life());
        dialog = co_await BtnClicked();
    }
    co_await WaitUntilGone(*dialog);
    co_return true;
}

Task<> DailyRewardManager::WaitWhileJoining()
{
    co_await WaitWhile([this] { return _events->IsJoining(); }, Life());
}

Task<> DailyRewardManager::OpenDailyRewardDialog()
{
    if (_lock->Refuse()) co_return;
    _events->FirstSeen = true;  // the player has been faster than the menu
    if (!IsAvailable) co_await _caller->Invoke([this] { return FinishJoining(); }, ConnectionType::ForceRetryCancel);
    if (!IsAvailable) co_return;
    const Ref<DailyRewardDialog> dialog = co_await BtnClicked();
    co_await WaitUntilGone(*dialog);
}

// The widget can be pressed before a slow server has let the player join.
Task<Response> DailyRewardManager::FinishJoining()
{
    co_await CheckEvent();
    co_return IsAvailable ? Response::Success() : Response::OfflineError();
}

Task<Ref<DailyRewardDialog>> DailyRewardManager::BtnClicked()
{
    const Ref<DailyRewardDialog> dialog = co_await _dailyFactory->Create();
    dialog->SetUI(_currentState, _timeTS);
    co_return dialog;
}

void DailyRewardManager::Fields(FieldList& f)
{
    f.FIELDS(_lock, _btnOpenDialog, _readyPanel, _claimedPanel, _timerPanel, _txtTimer);
}
