#include "Meta/Merge/MergeChain.h"

#include "Common/Text/DynamicTexts.h"
#include "Framework/Storage/MergeGridData.h"

std::string ChainItem::Name(const DynamicTexts& texts) const
{
    return texts.GetText(IsReached ? Data().Id + "_Name" : "MergeItemLockedTitle", "");
}

std::string ChainItem::Description(const DynamicTexts& texts) const { return texts.GetText(Data().Id + "_Desc", ""); }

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

std::string WithEggName(std::string text, std::string_view mark, const Area& episode, const DynamicTexts& texts)
{
    const std::string name = texts.GetText(episode.MergeItemKey + "_ItemName", "");
    for (size_t at = text.find(mark); at != text.npos; at = text.find(mark, at + name.size()))
        text.replace(at, mark.size(), name);
    return text;
}
