#include "Meta/Merge/Screen/EggStrip.h"

#include "Common/Controls/BaseBoard.h"
#include "Common/Controls/RowSnap.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Menu/MenuMessages.h"
#include "Engine/Base/Format.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Storage/MergeGridData.h"
#include "Gameplay/Merge/MergePrizes.h"
#include "Meta/Merge/MergeChain.h"
#include "Meta/Merge/MergeClaims.h"
#include "Meta/Merge/Screen/EggItem.h"
#include "Meta/Merge/Screen/MergeActionPopUp.h"
#include "Meta/Merge/Screen/MergeDialog.h"
#include "Meta/Rewards/FlightTargets.h"

void EggStrip::Created()
{
    _eggUnlocked->Subscribe(Life(), [this](const MergeEggUnlocked& unlocked) {
        if (_episode && unlocked.ShowCoin < 1) Celebrate(unlocked).Forget();
    });
}

void EggStrip::SetEpisode(const Area* episode)
{
    _episode = episode;
    _popUp->ClosePopUp();
    Owner().SetActive(episode != nullptr);
    Refresh();
    ShowLatestItem();
}

EggItem& EggStrip::SlotAt(int index) const { return _slots->RowAt(size_t(index)).Get<EggItem>(); }

void EggStrip::Refresh()
{
    if (_episode) _slots->Show<EggItem>(ChainOf(*_episode, *_mergeGridData));
}

void EggStrip::ShowLatestItem()
{
    if (!_episode) return;
    const UnlockedItem* latest = _mergeGridData->GetLastClaimedPrize(_episode->Id);
    _hss->SetTarget(latest ? std::max(0, _episode->FindMergeDataIndex(latest->Id)) : 0);
}

Task<> EggStrip::Celebrate(MergeEggUnlocked unlocked)
{
    const Area* episode = _episode;
    const int index = episode->FindMergeDataIndex(unlocked.Id);
    if (index < 0) co_return;
    Refresh();
    _hss->SetTarget(index);
    _claims->CatchUpMergeSets();

    co_await Delay(SlotAt(index).PlayUnlock(), Life());
    // The magnet unlocks in rows, and the next dialog would hide the coins of the last one.
    co_await WaitWhile([this] { return _itemDialog || _flights->AreCoinsFlying(); }, Life());
    if (_episode != episode || !ChainItemAt(*episode, index, *_mergeGridData).IsPrizeWaiting) co_return;
    _toast->Hide();  // it tells of the last prize
    _itemDialog = co_await _itemFactory->Create();
    _itemDialog->SetClaimData(episode->Id, unlocked.Id, unlocked.Prizes, ClaimActionFor(unlocked.Id));
}

void EggStrip::ShowPopUp(int index)
{
    if (!_episode) return;
    const ChainItem item = ChainItemAt(*_episode, index, *_mergeGridData);
    const PieceMergePrize* prize = _prizes->Item(item.Data().Id);
    if (!prize || prize->Prizes.empty()) return;
    _hss->SetTarget(index);
    _popUp->ShowPopUp(SlotAt(index).Owner(), prize->Prizes.front().Value,
        item.IsPrizeWaiting ? ClaimActionFor(item.Data().Id) : nullptr);
}

// A prize is paid even when its dialog outlives the strip.
std::function<void()> EggStrip::ClaimActionFor(const std::string& itemId)
{
    return [strip = Ref<EggStrip>(*this), &claims = *_claims, episodeId = _episode->Id, itemId] {
        if (claims.ClaimItemPrize(episodeId, itemId) && strip) strip->ShowClaimed(itemId);
    };
}

void EggStrip::ShowClaimed(const std::string& itemId)
{
    Refresh();
    const std::vector<BankItem>& prizes = _prizes->Item(itemId)->Prizes;
    if (prizes.size() == 1) _toast->Show(Format("+{0}", prizes.front().Value), 0, 2);
    else Owner().FindInParents<MergeDialog>()->CloseDialog();  // their chest opens over the home page
}

void EggStrip::Fields(FieldList& f) { f.FIELDS(_hss, _slots, _popUp); }
