#include "Meta/Leaderboard/TeamsLeaderboard.h"

#include "Engine/Scene/Scene.h"
#include "Framework/Tournament/ILeaderboardApi.h"
#include "Meta/Leaderboard/TeamLeaderboardItem.h"

Task<bool> TeamsLeaderboard::LoadLeaderboardRecords(CancelToken load)
{
    auto page = co_await LeaderboardApi->GetTeamRecords(RequestFor(TeamsBoardId));
    if (load.IsCancelled() || !page.IsSuccessful()) co_return false;
    _leaderboardRecords = std::move(page.Result.Records).value_or(std::vector<TeamLeaderboardRecord>());
    ShowRows(_leaderboardRecords.size());
    co_return true;
}

void TeamsLeaderboard::SetItem(SceneObject& row, int index)
{
    row.Get<TeamLeaderboardItem>().SetItemData(_leaderboardRecords.at(size_t(index)));
}
