#pragma once
#include "Meta/Leaderboard/LocationLeaderboard.h"

// The hundred players who are furthest along the road.
class PlayersLeaderboard : public LocationLeaderboard
{
    Task<bool> LoadLeaderboardRecords(CancelToken load) override;
    void SetItem(SceneObject& row, int index) override;

    std::vector<LeaderboardRecord> _leaderboardRecords;
};
