#pragma once
#include "Engine/Scene/Component.h"
#include "Framework/Tournament/Leaderboard.h"

class MyTeam;
class RecyclingList;

// The teams of a battle by their scores.
class TeamsTabHandler : public Component
{
public:
    void SetTabData(std::vector<TeamLeaderboardRecord> records);
    int GetMyTeamRank() const;  // 0 without a score

    void Fields(FieldList& f) override;

private:
    Ref<RecyclingList> _list;
    Service<MyTeam> _myTeam;
    std::vector<TeamLeaderboardRecord> _records;
};
