#pragma once
#include "Meta/Leaderboard/LocationLeaderboard.h"

// The hundred teams whose members have won the most.
class TeamsLeaderboard : public LocationLeaderboard
{
    Task<bool> LoadLeaderboardRecords(CancelToken load) override;
    void SetItem(SceneObject& row, int index) override;

    std::vector<TeamLeaderboardRecord> _leaderboardRecords;
};
