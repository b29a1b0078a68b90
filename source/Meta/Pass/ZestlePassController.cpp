#include "Meta/Pass/ZestlePassController.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/MenuState.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Common/Menu/Widgets/FeatureLock.h"
#include "Common/Progress/SeasonSettlement.h"
#include "Common/Progress/ZestlePassLogic.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Image.h"
#include "Engine/Motion/Tween.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Meta/Rewards/GameRewardAnimations.h"
#include "Meta/Rewards/PrizesToCome.h"

void ZestlePassController::Created()
{
    auto refresh = [this](const auto&) { SetItemUI(); };
    _menuOpened->Subscribe(Life(), refresh);
    _claimed->Subscribe(Life(), refresh);
    _walletChanged->Subscribe(Life(), refresh);  // the pass can also be bought in the shop
    _flights->Subscribe(Life(), [this](const RewardFlight& flight) { OnFlight(flight); });
    OnPress(*_btnZestlePass, [this] { return ShowZestlePassDialog(); });
    SetItemUI();
}

void ZestlePassController::Fields(FieldList& f)
{
    f.FIELDS(_lock, _normalPanel, _imgProgress, _badgePanel, _txtBadge, _timer, _btnZestlePass);
}

// The widget first appears, locked, when the feature before it has opened.
void ZestlePassController::SetItemUI()
{
    const FeatureLock::State state =
        _lock->Show({_teamChestDef->UnlockLevel, _def->UnlockLevel, _def->UnlockLevel + 1});
    const bool isOpen = _menuState->IsZestlePassActive = state == FeatureLock::State::Open;
    _normalPanel->SetActive(isOpen);
    if (!isOpen) return;
    _timer->Run(_logic->GetZestlePassEndTs()).Forget();
    if (!_animatedKeys) SetCurrentProgress((*_wallet)[BankId::Key]);
}

void ZestlePassController::SetCurrentProgress(int currentKey)
{
    const int ready = _logic->GetZestlePassReadyItemsCount(currentKey);
    _badgePanel->SetActive(ready > 0);
    _txtBadge->SetText(std::to_string(ready));

    const ZestlePassLogic::StepProgress step = _logic->GetStepProgress(currentKey);
    const float target = step.Needed > 0 ? float(step.Keys) / float(step.Needed) : 1;
    const float from = _imgProgress->Filled > target ? 0 : _imgProgress->Filled;  // a new step begins empty
    _lastTween.Kill();
    _lastTween = Animate(*this, from, target, 0.2, [this](float fill) { _imgProgress->Filled = fill; });
}

Task<> ZestlePassController::ShowZestlePassDialog()
{
    if (_lock->Refuse()) co_return;
    co_await AutoOpenRewardDialog();
    co_await _zestlePassDialog->Create();
}

Task<bool> ZestlePassController::AutoOpenRewardDialog()
{
    _settlement->Settle();
    const SeasonSettlement::Payout payout = _settlement->TakePayout();
    std::vector<BankItem> all = payout.Bonus;
    all.insert(all.end(), payout.Unclaimed.begin(), payout.Unclaimed.end());
    const PrizesToCome prizesToCome(*_targets, all);
    if (!payout.Bonus.empty())
        co_await _rewards->ShowChestDialog("ZestlePassBonusChest", payout.Bonus, "ZestlePassBonus");
    if (!payout.Unclaimed.empty())
        co_await _rewards->ShowChestDialog("ZestlePassChest", payout.Unclaimed, "ZestlePass");
    const bool isResumed = co_await ResumeActivation();
    co_return !payout.Bonus.empty() || !payout.Unclaimed.empty() || isResumed;
}

// The program may have ended between the purchase and the activation. Only the menu's first visit tries, so that a
// player without a network is not asked after every level; the claim of step 0 remains.
Task<bool> ZestlePassController::ResumeActivation()
{
    if (std::exchange(_hasTriedToResume, true) || !_logic->AwaitsActivation()) co_return false;
    co_return co_await _logic->ActivateZestlePass();
}

// ---- keys in flight ----

void ZestlePassController::OnFlight(const RewardFlight& flight)
{
    if (flight.Id != BankId::Key) return;
    if (flight.Step == RewardFlight::Phase::Start) StartAnimatedKey(int(flight.Amount));
    if (flight.Step == RewardFlight::Phase::End && _animatedKeys) EndAnimatedKey(_counting.Begin()).Forget();
}

void ZestlePassController::StartAnimatedKey(int count)
{
    _counting.Cancel();
    _animatedKeys = std::max(0, (*_wallet)[BankId::Key] - count);
    SetCurrentProgress(*_animatedKeys);
}

Task<> ZestlePassController::EndAnimatedKey(CancelToken token)
{
    while (*_animatedKeys < (*_wallet)[BankId::Key])
    {
        SetCurrentProgress(++*_animatedKeys);
        co_await Delay(0.1, token);
    }
    _animatedKeys.reset();
    SetItemUI();
}
