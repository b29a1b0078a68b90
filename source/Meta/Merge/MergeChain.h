#pragma once
#include <string>
#include <vector>

#include "Common/Progress/Area.h"

class DynamicTexts;
class MergeGridData;

// One item of an episode's chain, and how far the player has come with it.
struct ChainItem
{
    const Area* Episode = nullptr;
    int Index = 0;
    bool IsReached = false;  // the first item always is
    bool IsPrizeWaiting = false;

    const MergeData& Data() const { return Episode->MergeDataList.at(size_t(Index)); }
    std::string Name(const DynamicTexts& texts) const;  // kept secret until it is reached
    std::string Description(const DynamicTexts& texts) const;
};

ChainItem ChainItemAt(const Area& episode, int index, MergeGridData& record);
std::vector<ChainItem> ChainOf(const Area& episode, MergeGridData& record);

std::string EggName(const Area& episode, const DynamicTexts& texts);  // what the player calls its eggs
