#include "Meta/Leaderboard/PlayersLeaderboard.h"

#include "Engine/Scene/Scene.h"
#include "Framework/Tournament/ILeaderboardApi.h"
#include "Meta/Leaderboard/LeaderboardPageItem.h"

Task<bool> PlayersLeaderboard::LoadLeaderboardRecords(CancelToken load)
{
    auto page = co_await LeaderboardApi->GetPlayersRecords(RequestFor(PlayersBoardId));
    if (load.IsCancelled() || !page.IsSuccessful()) co_return false;
    _leaderboardRecords = std::move(page.Result.Records).value_or(std::vector<LeaderboardRecord>());
    ShowRows(_leaderboardRecords.size());
    co_return true;
}

void PlayersLeaderboard::SetItem(SceneObject& row, int index)
{
    row.Get<LeaderboardPageItem>().SetItemData(_leaderboardRecords.at(size_t(index)), 0);
}
