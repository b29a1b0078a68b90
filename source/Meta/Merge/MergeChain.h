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

// The text of a key, with the name of the episode's eggs in place of the mark.
std::string WithEggName(std::string text, std::string_view mark, const Area& episode, const DynamicTexts& texts);
