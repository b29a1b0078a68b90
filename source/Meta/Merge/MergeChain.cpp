#include "Meta/Merge/MergeChain.h"

#include "Common/Text/DynamicTexts.h"
#include "Framework/Storage/MergeGridData.h"

std::string ChainItem::Name(const DynamicTexts& texts) const
{
    return texts.GetText(IsReached ? Data().Id + "_Name" : "MergeItemLockedTitle");
}

std::string ChainItem::Description(const DynamicTexts& texts) const { return texts.GetText(Data().Id + "_Desc"); }

ChainItem ChainItemAt(const Area& episode, int index, MergeGridData& record)
{
    const UnlockedItem* unlocked = record.GetItemData(episode.Id, episode.MergeDataList.at(size_t(index)).Id);
    return {&episode, index, unlocked || index == 0, unlocked && !unlocked->Claimed};
}

std::vector<ChainItem> ChainOf(const Area& episode, MergeGridData& record)
{
    std::vector<ChainItem> chain;
    for (int index = 0; index < std::ssize(episode.MergeDataList); ++index)
        chain.push_back(ChainItemAt(episode, index, record));
    return chain;
}

std::string EggName(const Area& episode, const DynamicTexts& texts)
{
    return texts.GetText(episode.MergeItemKey + "_ItemName");
}
