#include "Common/Menu/EpisodeMiniGame.h"

#include "Framework/Storage/MergeGridData.h"
#include "Framework/Utility/PlayerPrefsPro.h"

std::string EpisodeMiniGame::PaidRunKey(const std::string& episodeId) { return "PaidMiniGameRun_" + episodeId; }

bool EpisodeMiniGame::IsFree(
    const std::string& episodeId, const MergeGridData& boards, const PlayerPrefsPro& preferences)
{
    return boards.GetMiniGamePlayCount(episodeId) < 1 || preferences.HasKey(PaidRunKey(episodeId));
}
