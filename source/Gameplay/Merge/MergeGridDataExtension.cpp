#include "Gameplay/Merge/MergeGridDataExtension.h"
#include "Common/Progress/Area.h"
#include "Common/Progress/AreasCollection.h"
#include "Framework/Storage/MergeGridData.h"
#include <algorithm>

namespace MergeGridDataExtension
{
bool IsEpisodeCompleted(const MergeGridData& data, const AreasCollection& areas, std::string_view episodeId)
{
    const Area* episode = areas.Item(episodeId);
    if (!episode || episode->MergeDataList.empty()) return false;
    const std::string& lastItem = episode->MergeDataList.back().Id;
    return !lastItem.empty() && data.IsItemUnlocked(lastItem);
}

int GetCompletedMergeSetCount(const MergeGridData& data, const AreasCollection& areas)
{
    return int(std::ranges::count_if(
        areas.AreaList(), [&](const Area& episode) { return IsEpisodeCompleted(data, areas, episode.Id); }));
}

std::vector<int> GetNotPlayedMiniGameIndexes(const MergeGridData& data, const AreasCollection& areas)
{
    std::vector<int> indexes;
    for (int index = 0; index < areas.Count(); ++index)
    {
        const Area& episode = *areas.Item(index);
        if (episode.HasMiniGame && IsEpisodeCompleted(data, areas, episode.Id) &&
            data.GetMiniGamePlayCount(episode.Id) < 1)
            indexes.push_back(index);
    }
    return indexes;
}
}  // namespace MergeGridDataExtension
