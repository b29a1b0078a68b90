#include "Meta/Pass/ZestlePassPrize.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Dialogs/ToastGift.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/RewardIcon.h"
#include "Common/Progress/ZestlePassLogic.h"
#include "Engine/Interface/Group.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Sync/IStorageApi.h"
#include "Meta/Pass/PassText.h"
#include "Meta/Rewards/Chest/TournamentGiftPanel.h"

void ZestlePassPrize::Created()
{
    OnPress(*_btnClaim, [this] { return Claim(); });
    _btnShow->AddListener([this] { Explain(); }, Life());
}

void ZestlePassPrize::Fields(FieldList& f)
{
    f.FIELDS(_needsPass, _icon, _picture, _chestIconDic, _passPicture, _content, _contentShift, _card, _amount,
        _amountBeside, _amountBelow, _btnClaim, _btnShow, _claimedObj, _lockObj, _giftToast, _delayBetweenItems);
}

const ZestlePassStepPrize& ZestlePassPrize::Prize() const
{
    const ZestlePassStep& step = _def->ZestlePassSteps.at(size_t(_index));
    return _needsPass ? step.ZestlePrize : step.NormalPrize;
}

bool ZestlePassPrize::LacksPass() const { return _needsPass && !_logic->IsZestlePassActive(); }

bool ZestlePassPrize::IsClaimed() const
{
    if (!_isPassed || LacksPass()) return false;
    return _needsPass ? _data->IsZestlePrizeClaimed(_index) : _data->IsNormalPrizeClaimed(_index);
}

// The last step is never left behind, so what was reached there is paid when the season ends.
bool ZestlePassPrize::IsHeldBack() const
{
    return !LacksPass() && _index == _logic->GetCurrentStepIndex() && _logic->IsEveryStepPassed();
}

void ZestlePassPrize::Show(int index, bool isPassed)
{
    constexpr float ClaimedAlpha = 0.6f;
    _index = index;
    _isPassed = isPassed;
    ShowPicture();
    _lockObj->SetActive(LacksPass());
    const bool isDone = IsClaimed() && !_toasts.IsPending();
    _claimedObj->SetActive(isDone);
    _card->Opacity = isDone ? ClaimedAlpha : 1;
    _btnClaim->Owner().SetActive(CanBeClaimed());
    const bool hasAmount = !_picture->Shown;
    _content->SetAnchoredPosition({CanBeClaimed() || hasAmount ? _contentShift : 0, 0});
    _amount->SetAnchoredPosition(CanBeClaimed() ? _amountBelow : _amountBeside);
}

void ZestlePassPrize::ShowPicture()
{
    const ZestlePassStepPrize& prize = Prize();
    const auto chest = _chestIconDic.find(prize.ChestId);
    const bool showsItem = !IsThePassItself() && prize.ChestId.empty() && !prize.Prizes.empty();
    _icon->Owner().SetActive(showsItem);
    if (showsItem) _icon->Set(prize.Prizes.front());

    _picture->Shown = IsThePassItself() ? _passPicture : chest != _chestIconDic.end() ? chest->second : nullptr;
    _picture->Owner().SetActive(bool(_picture->Shown));
}

void ZestlePassPrize::Explain()
{
    if (IsHeldBack()) _toast->Show(PassText(*_texts, "ZestlePass_HeldBack"));
    if (!IsThePassItself() && !Prize().ChestId.empty())
        return TournamentGiftPanel::Around(Owner()).ShowPanel(Prize().Prizes, _picture->Owner());
    if (CanBeClaimed() || IsHeldBack()) return;

    const char* key = _isPassed ? "NormalPass_Claimed" : "NormalPass_Lock";
    if (LacksPass()) key = _isPassed ? "ZestlePass_UnClaimed" : "ZestlePass_Lock";
    _toast->Show(PassText(*_texts, key));
}

Task<> ZestlePassPrize::Claim()
{
    if (!CanBeClaimed()) co_return;
    if (IsThePassItself()) co_await _logic->ActivateZestlePass();
    else
    {
        if (_needsPass) _data->SetZestlePrizeClaimed(_index);
        else _data->SetNormalPrizeClaimed(_index);
        _storageApi->Set(*_data, true).Forget();
        _bankApi->Source(BankItemsDTO(Prize().Prizes).WithReason("claim_zestle_pass").RecordedIn(*_data)).Forget();
        _toasts = ShowPrizeToast(Prize().Prizes);
    }
    if (Exists()) Show(_index, _isPassed);
    _claimed->Publish();
    co_await _toasts.Ended();
    if (Exists()) Show(_index, _isPassed);
}

// The toasts rise from the card, over the list, which would cut them off at its edge.
Task<> ZestlePassPrize::ShowPrizeToast(std::vector<BankItem> prizes)
{
    return ToastGift::PlayToasts(std::move(prizes), _giftToast, *TournamentGiftPanel::Around(Owner()).Owner().Parent(),
        Owner().Position(), _delayBetweenItems, Life());
}
