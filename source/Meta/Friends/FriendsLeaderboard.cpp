#include "Meta/Friends/FriendsLeaderboard.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Users/MyProfile.h"
#include "Meta/Friends/FriendListWatch.h"
#include "Meta/Leaderboard/LeaderboardPageItem.h"

void FriendsLeaderboard::Created()
{
    LeaderboardHandler::Created();
    WatchFriendList(*this, [this] { LoadLeaderboardInternal().Forget(); });
}

Task<bool> FriendsLeaderboard::LoadLeaderboardRecords(CancelToken load)
{
    if (!co_await WaitForFriendList(*_friendList, *this) || load.IsCancelled()) co_return false;
    std::vector<std::string> owners = FriendIds();
    if (owners.empty())
    {
        ShowRows(0);
        co_return true;
    }
    if (!_profile->IsGuestProfile()) owners.push_back(_profile->Profile()->Id);

    auto page = co_await LeaderboardApi->GetRecordsByIds(
        {.LeaderboardId = PlayersBoardId, .Limit = PageSize, .Cursor = {}, .OwnersId = owners});
    if (load.IsCancelled() || !page.IsSuccessful()) co_return false;
    _leaderboardRecords = std::move(page.Result.Records).value_or(std::vector<LeaderboardRecord>());
    ShowRows(_leaderboardRecords.size());
    co_return true;
}

void FriendsLeaderboard::SetItem(SceneObject& row, int index)
{
    row.Get<LeaderboardPageItem>().SetItemData(_leaderboardRecords.at(size_t(index)), index + 1);
}

std::vector<std::string> FriendsLeaderboard::FriendIds() const
{
    std::vector<std::string> ids;
    for (const Friend& entry : *_friendList->GetAllWithState(FriendStateType::Friends))
        if (entry.State == FriendStateType::Friends) ids.push_back(entry.UserHeader.Id);
    return ids;
}
