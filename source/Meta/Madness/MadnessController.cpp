#include "Meta/Madness/MadnessController.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/ProgressBar.h"
#include "Common/Text/Language.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Events/UserEventList.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Madness/BookOfTreasureLogic.h"
#include "Meta/Madness/MadnessEventLogic.h"
#include "Meta/Madness/MadnessMissionView.h"
#include "Meta/Madness/PropellerMadnessLogic.h"
#include "Meta/Rewards/GameRewardAnimations.h"

void MadnessController::Created()
{
    _menuOpened->Subscribe(Life(), [this](const MenuOpened&) { SetPanel().Forget(); });
    for (MadnessEventLogic* event : Events())
        event->Changed.Subscribe(Life(), [this](const auto&) { SetPanel().Forget(); });
    // Only here does an online build hear that the last level was claimed. It then asks to join again, and the refusal
    // shows the event as finished.
    _eventsChanged->Subscribe(Life(), [this](const DoneEventsUpdate&) { SetPanel().Forget(); });
    _language->Changed.Subscribe(Life(), [this](const LanguageChanged&) { ShowEvent(); });
    _flights->Subscribe(Life(), [this](const RewardFlight& flight) { OnFlight(flight); });
    _parent->SetActive(false);
    OnPress(*_btnMadness, [this] { return BtnMadnessClicked(); });
}

void MadnessController::Fields(FieldList& f) { f.FIELDS(_parent, _view, _btnMadness, _jumpAnim, _chestDialog); }

// ---- the panel ----

std::array<MadnessEventLogic*, 2> MadnessController::Events() const { return {_propellers, _book}; }

bool MadnessController::IsUnlocked() const
{
    return MadnessLogic::HasReplacedStarChest((*_wallet)[BankId::Level], *_preferences);
}

Task<> MadnessController::SetPanel()
{
    _event = nullptr;
    if (IsUnlocked() && _madness->IsPropellerMadnessActive()) _event = _propellers;
    if (IsUnlocked() && _madness->IsBookOfTreasureActive()) _event = _book;
    for (MadnessEventLogic* event : Events())
        if (event != _event) event->Initialize().Forget();  // after its end it may still owe a prize
    if (_event) co_await _event->Initialize();
    ShowEvent();
}

void MadnessController::ShowEvent()
{
    if (_tokens != Tokens::None) return;
    const EventDef* def = _event ? _event->ChestEventDef() : nullptr;
    const UserEvent* joined = def ? _event->ChestEvent() : nullptr;
    const bool isFinished = def && _event->JoinLimitReached();
    _parent->SetActive(joined || isFinished);
    if (joined) _view->ShowRunning(*def, *joined).Forget();
    else if (isFinished) _view->ShowFinished(*def);
}

const UserMission* MadnessController::Mission() const
{
    const UserEvent* joined = _event ? _event->ChestEvent() : nullptr;
    return joined && !joined->Missions.empty() ? &joined->Missions.front() : nullptr;
}

Task<> MadnessController::BtnMadnessClicked()
{
    co_await SetPanel();  // joins, if that has failed so far
    if (!_event || (!Mission() && !_event->JoinLimitReached())) co_return;
    const bool isNew = Mission() && Mission()->Progress == 0 && _event->ChestEvent()->CurrentLevelIndex == 0;
    if (isNew) co_await _infoDialog->Create({_event->EventId});
    else co_await _dialog->Create({_event->EventId});
}

Task<bool> MadnessController::PlayPrizeUnlocked()
{
    bool hasShown = false;
    for (MadnessEventLogic* event : Events())
        if (co_await ShowChest(event->EventId, event->TakeLatePrizes())) hasShown = true;
    if (!Mission() || !Mission()->IsDone()) co_return hasShown;

    const std::string eventId = _event->EventId;
    const std::vector<BankItem> prizes = co_await _event->ClaimPrize();
    SetPanel().Forget();
    co_return co_await ShowChest(eventId, prizes) || hasShown;
}

Task<bool> MadnessController::ShowChest(std::string eventId, std::vector<BankItem> prizes)
{
    if (prizes.empty()) co_return false;
    co_await _rewards->ShowChestDialog(_chestDialog, prizes, eventId);
    co_return true;
}

// ---- tokens in flight ----

void MadnessController::OnFlight(const RewardFlight& flight)
{
    if (flight.Id != BankId::PropellerCol && flight.Id != BankId::GreenCol) return;
    const bool isCollected = Mission() && Mission()->Collectible == flight.Id;  // else their event has just ended
    if (flight.Step == RewardFlight::Phase::Start && isCollected) StartAnimatedReward(int(flight.Amount));
    if (flight.Step != RewardFlight::Phase::End || _tokens != Tokens::Flying) return;
    Task<> counting = EndAnimatedReward();
    if (flight.WaitFor) flight.WaitFor->push_back(std::move(counting));
}

void MadnessController::StartAnimatedReward(int count)
{
    const UserMission& mission = *Mission();
    _tokens = Tokens::Flying;
    _tokensOf = _event;
    _view->ShowMission(std::max(0, mission.Progress - count), mission.RequiredCount, mission.Rewards);
}

Task<> MadnessController::EndAnimatedReward()
{
    _tokens = Tokens::Counting;
    Task<> counting;
    if (const UserMission* mission = Mission(); mission && _event == _tokensOf)
    {
        const int level = _event->ChestEvent()->CurrentLevelIndex, required = mission->RequiredCount;
        const int64_t surplus = mission->ExtraProgress();
        co_await _view->Bar().CountTo(std::min(mission->Progress, required), required, 0.5).Ended();
        counting = PlayLevelUps(level, surplus);
    }
    co_await counting.Ended();
    _tokens = Tokens::None;
    if (_event != _tokensOf) ShowEvent();
}

// Only shown: the record moves on when the prizes are claimed.
Task<> MadnessController::PlayLevelUps(int level, int64_t surplus)
{
    while (surplus > 0 && _event == _tokensOf && _event->ChestEventDef())
    {
        const EventLevelDef* nextLevel = _event->ChestEventDef()->GetLevel(++level);
        if (!nextLevel || nextLevel->Missions.empty()) co_return;
        const EventMissionDef next = nextLevel->Missions.front();
        co_await _jumpAnim->Play().Done(Life());
        _view->ShowMission(0, next.Count, next.Rewards);
        co_await Delay(0.1, Life());
        co_await _view->Bar().CountTo(int(std::min<int64_t>(surplus, next.Count)), next.Count, 0.55);
        surplus -= next.Count;
    }
}
