#pragma once
#include <string_view>
#include <vector>

class AreasCollection;
class MergeGridData;

// How far the player has come with the episodes' chains.
namespace MergeGridDataExtension
{
// The last item of its chain has been unlocked.
bool IsEpisodeCompleted(const MergeGridData& data, const AreasCollection& areas, std::string_view episodeId);
int GetCompletedMergeSetCount(const MergeGridData& data, const AreasCollection& areas);
// The completed episodes whose mini-game has never been played.
std::vector<int> GetNotPlayedMiniGameIndexes(const MergeGridData& data, const AreasCollection& areas);
}  // namespace MergeGridDataExtension
