#include "Common/Progress/SeasonSettlement.h"
#include "Common/Menu/UnseenPrizes.h"
#include "Common/Progress/ZestlePassLogic.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageApi.h"

constexpr const char *BonusChest = "ZestlePassBonus", *UnclaimedChest = "ZestlePass";

SeasonSettlement::SeasonSettlement()
{
    // It may be another account's data.
    _loaded->Subscribe(Life(), [this](const DoneOnlineObjectLoad&) { _settledSeason = 0; });
}

void SeasonSettlement::Settle()
{
    const int64_t enter = _logic->GetZestlePassEnterTs(), season = _logic->GetZestlePassEndTs(enter);
    if (enter == 0)
    {
        _logic->SetZestlePassEnterTs();
        _settledSeason = 0;
    }
    if (enter < 1 || _logic->GetZestlePassEndTs() <= season || std::exchange(_settledSeason, season) == season) return;

    const bool hadPass = _logic->IsZestlePassActive(enter);
    const int spareKeys =
        (*_wallet)[BankId::Key] - _logic->GetTotalKeysBeforeStepIndex(int(_def->ZestlePassSteps.size()));
    Payout payout{{}, _logic->GetZestlePassReadyItems(hadPass)};
    if (const int coins = BonusCoins(spareKeys); hadPass && coins > 0) payout.Bonus = {{BankId::Coin, coins}};

    _data->Clear();
    _storageApi->Set(*_data, true).Forget();
    Grant(payout.Bonus, "bonus_zestle_pass_prizes");
    Grant(payout.Unclaimed, "unclaimed_zestle_pass_prizes");
    _unseenPrizes->Add(BonusChest, payout.Bonus);
    _unseenPrizes->Add(UnclaimedChest, payout.Unclaimed);
    TakeWhatHasExpired();
}

SeasonSettlement::Payout SeasonSettlement::TakePayout()
{
    return {_unseenPrizes->Take(BonusChest), _unseenPrizes->Take(UnclaimedChest)};
}

int SeasonSettlement::BonusCoins(int spareKeys)
{
    constexpr int KeysPerPortion = 10, CoinsPerPortion = 100, MostPortions = 50;
    return std::clamp(spareKeys / KeysPerPortion, 0, MostPortions) * CoinsPerPortion;
}

void SeasonSettlement::Grant(const std::vector<BankItem>& items, const char* reason)
{
    if (!items.empty()) _bankApi->Source(BankItemsDTO(items).WithReason(reason).RecordedIn(*_data)).Forget();
}

void SeasonSettlement::TakeWhatHasExpired()
{
    constexpr int HeartsWithoutPass = 5;
    const auto reset = [this](BankItem item) {
        return BankItemsDTO(std::move(item)).WithReason("reset_zestle_pass").RecordedIn(*_data);
    };
    _logic->SetZestlePassEnterTs();
    BankItemsDTO expired = reset({BankId::Key, (*_wallet)[BankId::Key]});
    if (const int extra = (*_wallet)[BankId::Heart] - HeartsWithoutPass; extra > 0)
        expired.WithItem(BankId::Heart, extra);
    _bankApi->Sink(std::move(expired)).Forget();
    _bankApi->Source(reset({"InfiniteZestlePass", 0})).Forget();
}
