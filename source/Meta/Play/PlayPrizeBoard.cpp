#include "Meta/Play/PlayPrizeBoard.h"
#include "Common/Progress/AreaLogic.h"
#include "Engine/Scene/Template.h"
#include "Framework/Bank/BankIds.h"
#include "Meta/Play/PlayPrizeItem.h"

void PlayPrizeBoard::ShowCoins(int coins) { AddPrizeItem(BankId::Coin, coins); }

void PlayPrizeBoard::ShowCoinsAndEggs(int coins, int level)
{
    constexpr int EggsForAWin = 5;
    ShowCoins(coins);
    const Area* episode = _areas->Item(_areaLogic->GetCurrentEpisodeIndex());
    if (!episode) return;
    AddPrizeItem(episode->MergeItemKey, EggsForAWin);
    if (episode->FindMergePrizeAtLevel(level)) AddPrizeItem(BankId::MergeBox, 1);
}

void PlayPrizeBoard::AddPrizeItem(const std::string& icon, int count)
{
    if (!Owner().Children().empty()) _prizePlusObj->Copy(Owner().In(), Owner());
    _prizeItem->Copy(Owner().In(), Owner()).Get<PlayPrizeItem>().SetItemData(icon, count);
}

void PlayPrizeBoard::Fields(FieldList& f) { f.FIELDS(_prizeItem, _prizePlusObj); }
