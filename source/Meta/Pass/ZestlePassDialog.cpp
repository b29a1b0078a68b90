#include "Meta/Pass/ZestlePassDialog.h"
#include "Common/Controls/BaseBoard.h"
#include "Common/Controls/RowSnap.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/MenuMessages.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Common/Menu/Widgets/ProgressBar.h"
#include "Common/Progress/ZestlePassLogic.h"
#include "Common/Shop/Storefront/PortableShop.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Group.h"
#include "Engine/Motion/Tween.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageApi.h"
#include "Meta/Pass/ZestlePassStepItem.h"

constexpr double ReplayedStepTime = 0.4;  // seconds, for the bar as for the line

void ZestlePassDialog::Created()
{
    AnimatedDialog::Created();
    _seasonEnd = _logic->GetZestlePassEndTs();

    // The shop activates a pass that it has sold, whatever becomes of this dialog.
    auto refresh = [this](const auto&) { SetDialogVisuals(); };
    _walletChanged->Subscribe(Life(), refresh);
    _passChanged->Subscribe(Life(), refresh);
    _btnZestlePass->AddListener([this] { _offer->BuyTheOnlyItem(); }, Life());
    OnPress(*_btnInfo, [this] { return Task<>(_infoDialog->Create()); });
    _timer->Run(_seasonEnd).Forget();

    SetDialogVisuals();
    CloseWithSeason().Forget();
    if (!_def->ZestlePassSteps.empty()) Replay().Forget();
}

void ZestlePassDialog::Fields(FieldList& f)
{
    f.FIELDS(_stepItems, _vss, _bonusBankItem, _txtCurrentIndex, _progress, _particle, _timer, _offer, _btnZestlePass,
        _btnInfo, _zestlePassActivatedObj);
}

// The season ends with its month, the countdown only on the morning after.
Task<> ZestlePassDialog::CloseWithSeason()
{
    co_await WaitUntil([this] { return IsOutdated(); }, Life());
    CloseAnimated();
}

bool ZestlePassDialog::IsOutdated() const { return _logic->GetZestlePassEndTs() != _seasonEnd; }

void ZestlePassDialog::SetDialogVisuals()
{
    if (IsOutdated()) return CloseAnimated();
    const bool isActive = _logic->IsZestlePassActive();
    _btnZestlePass->Owner().SetActive(!isActive);
    _zestlePassActivatedObj->SetActive(isActive);
    _bonusBankItem->Show(isActive);
    for (int i = 0; i < int(_stepItems->Count()); ++i) StepItem(i).ShowPrizes();
}

// A dialog that is closed before the end stores nothing, and plays it again next time.
Task<> ZestlePassDialog::Replay()
{
    ShowStep(LastSeenStep(), std::min(_data->LastKey, Keys()));
    auto& steps = _vss->Owner().Get<Group>();
    steps.Opacity = 0;  // else they are seen to jump when they are scrolled
    co_await MakeSteps();
    _vss->SetTargetImmidiate(LastSeenStep());
    Fade(steps, 1, 0.1);
    co_await ShowKeyProgress();
    co_await ShowContentProgress();
    UpdateZestlePassData();
}

// Some in each frame: all at once would make the game stutter. When this ends, the rows have their places.
Task<> ZestlePassDialog::MakeSteps()
{
    constexpr int StepsAFrame = 10;
    const int all = int(_def->ZestlePassSteps.size());
    for (int made = 0; made < all;)
    {
        _stepItems->SetCount(size_t(std::min(all, made + StepsAFrame)));
        for (; made < int(_stepItems->Count()); ++made)
        {
            StepItem(made).SetItemData(made, LastSeenStep(), _logic->GetCurrentStepIndex());
            StepItem(made).ShowPrizes();
        }
        co_await NextFrame(Life());
    }
}

Task<> ZestlePassDialog::ShowKeyProgress()
{
    const int first = LastSeenStep(), current = _logic->GetCurrentStepIndex();
    if (first == current && _data->LastKey == Keys()) co_return;
    for (int index = first; index <= current; ++index)
    {
        if (index > first)
        {
            _particle->SetActive(true);
            ShowStep(index, 0);
            co_await Delay(0.25, Life());
        }
        const ZestlePassLogic::StepProgress reached = _logic->GetStepProgress(Keys(), index);
        co_await _progress->CountTo(reached.Keys, reached.Needed, ReplayedStepTime);
        co_await Delay(0.05, Life());
        _particle->SetActive(false);
    }
}

Task<> ZestlePassDialog::ShowContentProgress()
{
    const int first = LastSeenStep(), current = _logic->GetCurrentStepIndex();
    if (first < current)
    {
        co_await StepItem(first).ShowLineOut();
        _vss->ScrollTo(current, (current - first) * ReplayedStepTime);
    }
    for (int index = first; index < current; ++index)  // the last step is never left: the season's end pays it
    {
        StepItem(index).ShowProgress(ReplayedStepTime).Forget();
        co_await Delay(ReplayedStepTime, Life());
    }
    co_await StepItem(current).ShowLineIn();
}

void ZestlePassDialog::ShowStep(int index, int keys)
{
    const ZestlePassLogic::StepProgress step = _logic->GetStepProgress(keys, index);
    _txtCurrentIndex->SetText(std::to_string(index));
    _progress->Set(step.Keys, step.Needed);
}

void ZestlePassDialog::UpdateZestlePassData()
{
    _data->LastZestlePassIndex = _logic->GetCurrentStepIndex();
    _data->LastKey = Keys();
    _storageApi->Set(*_data, true).Forget();
}

int ZestlePassDialog::Keys() const { return (*_wallet)[BankId::Key]; }

int ZestlePassDialog::LastSeenStep() const
{
    return std::max(0, std::min(_data->LastZestlePassIndex, _logic->GetCurrentStepIndex()));
}

ZestlePassStepItem& ZestlePassDialog::StepItem(int index) const
{
    return _stepItems->RowAt(size_t(index)).Get<ZestlePassStepItem>();
}
