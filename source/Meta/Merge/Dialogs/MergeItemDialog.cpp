#include "Meta/Merge/Dialogs/MergeItemDialog.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/ShellMessages.h"
#include "Common/Sound/AudioPlayer.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Group.h"
#include "Engine/Scene/SceneTree.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/UserWallet.h"
#include "Meta/Merge/DimmedButton.h"
#include "Meta/Merge/MergeItemPicture.h"
#include "Meta/Merge/Screen/MergeDialog.h"

bool MergeItemDialog::IsOpen(Scope& scope) { return scope.Get<SceneTree>().First<MergeItemDialog>() != nullptr; }

void MergeItemDialog::Created()
{
    AnimatedDialog::Created();
    _btnContinue->AddListener([this] { CloseAnimated(); }, Life());
    OnPressOnce(*_btnMerge, [this] { return BtnMergeClicked(); });
    OnPressOnce(*_btnPlay, [this] { return BtnPlayClicked(); });
    OnPressOnce(*_btnClaim, [this] { return BtnClaimClicked(); });
}

std::optional<ChainItem> MergeItemDialog::ShowItem(const std::string& episodeId, const std::string& itemId)
{
    _episodeId = episodeId;
    const Area* episode = _areas->Item(episodeId);
    const int index = episode ? episode->FindMergeDataIndex(itemId) : -1;
    if (index < 0) return std::nullopt;

    const ChainItem item = ChainItemAt(*episode, index, *_mergeGridData);
    _picture->Show(item);
    _txtItemNo->SetText(std::to_string(index + 1));
    _unlockedPanel->SetActive(item.IsReached);
    _lockedPanel->SetActive(!item.IsReached);
    if (item.IsReached) _txtClaimDesc->SetText(item.Description(*_texts));
    return item;
}

void MergeItemDialog::SetDialogData(
    const std::string& episodeId, const std::string& itemId, std::function<void()> closeAction)
{
    _normalPanelSound->PlayForget();
    _closeAction = std::move(closeAction);
    const std::optional<ChainItem> item = ShowItem(episodeId, itemId);
    if (!item) return;

    _txtHeader->SetText(_texts->GetText(item->IsReached ? "UnlockedMergeItem" : "LockedMergeItem"));
    _txtName->SetText(item->Name(*_texts));

    const int eggs = (*_wallet)[item->Episode->MergeItemKey];
    _txtItemCount->SetText(FillIn(_texts->GetText("MergeItemCount", eggs), EggName(*item->Episode, *_texts), "Egg"));
    SetUsableOrDim(*_btnMerge, eggs > 0);
}

void MergeItemDialog::SetClaimData(const std::string& episodeId, const std::string& itemId,
    const std::vector<BankItem>& prizes, std::function<void()> claimAction)
{
    _unlockPanelSound->PlayForget();
    _closeAction = std::move(claimAction);
    const std::optional<ChainItem> item = ShowItem(episodeId, itemId);
    if (!item) return;

    _txtHeader->SetText(item->Name(*_texts));
    _txtName->SetText(_texts->GetText("MergeItemUnlockedTitle"));
    _infoPanel->SetActive(false);
    _claimPanel->SetActive(true);
    _singlePrizePanel->SetActive(prizes.size() == 1);
    _boxPrizePanel->SetActive(prizes.size() > 1);
    if (prizes.size() == 1) _txtClaimPrize->SetText(_texts->GetText("MergeClaimPrize", prizes.front().Value));
}

Task<> MergeItemDialog::LeaveForHomePage()
{
    if (_closeAction) _closeAction();
    co_await CloseAnimatedAsync();
    _switchTab->Publish({HomeTabIndex});
    co_await Delay(0.1, _mergeFactory->Life());
}

Task<> MergeItemDialog::BtnMergeClicked()
{
    const TouchBlock block(_loading);
    co_await LeaveForHomePage();
    const Ref<MergeDialog> screen = co_await _mergeFactory->Create();
    screen->SetInitialEpisode(_episodeId);
}

Task<> MergeItemDialog::BtnPlayClicked()
{
    const TouchBlock block(_loading);
    co_await LeaveForHomePage();
    co_await _playDoor->Create();
}

Task<> MergeItemDialog::BtnClaimClicked()
{
    const TouchBlock block(_loading);
    co_await CloseAnimatedAsync();
    if (const auto claim = std::exchange(_closeAction, nullptr)) claim();
}

void MergeItemDialog::Fields(FieldList& f)
{
    f.FIELDS(_picture, _txtHeader, _txtName, _txtItemNo, _unlockedPanel, _txtClaimDesc, _btnContinue, _infoPanel,
        _lockedPanel, _txtItemCount, _btnMerge, _btnPlay, _claimPanel, _singlePrizePanel, _txtClaimPrize,
        _boxPrizePanel, _btnClaim, _normalPanelSound, _unlockPanelSound);
}
