#pragma once
#include "Framework/Tournament/ILeaderboardApi.h"
#include "Meta/Leaderboard/LeaderboardHandler.h"

class FriendList;
class MyProfile;

// The player among their friends, by level.
class FriendsLeaderboard : public LeaderboardHandler
{
public:
    void Created() override;

private:
    Task<bool> LoadLeaderboardRecords(CancelToken load) override;
    void SetItem(SceneObject& row, int index) override;
    std::vector<std::string> FriendIds() const;

    Service<MyProfile> _profile;
    Service<FriendList> _friendList;
    std::vector<LeaderboardRecord> _leaderboardRecords;
};
