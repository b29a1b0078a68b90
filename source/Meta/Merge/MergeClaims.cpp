#include "Meta/Merge/MergeClaims.h"

#include "Common/Menu/MenuMessages.h"
#include "Common/Progress/Area.h"
#include "Common/Progress/AreasCollection.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Sync/IStorageApi.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Gameplay/Merge/MergeGridDataExtension.h"
#include "Gameplay/Merge/MergeMessages.h"
#include "Gameplay/Merge/MergePrizes.h"

bool MergeClaims::ClaimItemPrize(const std::string& episodeId, const std::string& itemId)
{
    const UnlockedItem* unlocked = _record->GetItemData(episodeId, itemId);
    const PieceMergePrize* prize = _prizes->Item(itemId);
    if (!unlocked || unlocked->Claimed || !prize) return false;

    _preferences->SetInt(FirstClaimKey, 1);
    _preferences->Save();
    _record->AddClaimedPrize(episodeId, itemId);
    _storage->Set(*_record, true).Forget();
    _bank->Source(BankItemsDTO(prize->Prizes).WithReason("claim_merge_reward").RecordedIn(*_record)).Forget();
    _eggUnlocked->Publish({itemId, prize->Prizes, 1});
    return true;
}

int MergeClaims::CountWaitingPrizes(const Area& episode) const
{
    const int unlocked = episode.GetUnlockedPrizeCount((*_wallet)[BankId::Level]);
    return std::max(0, unlocked - _record->GetClaimedMergePrizeCount(episode.Id));
}

const MergePrize* MergeClaims::TakeEpisodePrize(const Area& episode)
{
    if (CountWaitingPrizes(episode) == 0) return nullptr;
    const MergePrize& prize = episode.MergePrizeList.at(size_t(_record->GetClaimedMergePrizeCount(episode.Id)));
    _record->IncrementClaimedMergePrizeCount(episode.Id);
    _storage->Set(*_record, true).Forget();
    _prizeClaimed->Publish();
    return &prize;
}

void MergeClaims::CatchUpMergeSets()
{
    constexpr char MergeSet[] = "MergeSet";
    const int missing = MergeGridDataExtension::GetCompletedMergeSetCount(*_record, *_areas) - (*_wallet)[MergeSet];
    if (missing < 1) return;
    BankItemsDTO sets(BankItem{MergeSet, missing});
    _bank->Source(sets.OnlyWhile(MergeSet, (*_wallet)[MergeSet]).RecordedIn(*_record)).Forget();
}
