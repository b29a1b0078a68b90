#pragma once
#include <string>

class MergeGridData;
class PlayerPrefsPro;

// The mini-game that a completed merge board leads to.
namespace EpisodeMiniGame
{
std::string PaidRunKey(const std::string& episodeId);  // the preference that keeps a run paid for, until it ends

// The first run is, and one that was paid for and cut off may be played again.
bool IsFree(const std::string& episodeId, const MergeGridData& boards, const PlayerPrefsPro& preferences);
}  // namespace EpisodeMiniGame
