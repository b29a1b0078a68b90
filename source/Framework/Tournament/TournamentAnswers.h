#pragma once
#include "Framework/Teams/TeamData.h"
#include "Framework/Tournament/Leaderboard.h"

// What the server answers about the running tournaments. Times are Unix seconds. A page or a team that
// the answer lacks is none, which is not the same as an empty one.

struct LevelTournamentDTO
{
    std::optional<LeaderboardRecordsDTO> RecordsDto;
    int64_t EndTs = 0;
    std::string Id;
    void Fields(FieldList& f);
};

struct InTeamTournamentDTO
{
    std::optional<LeaderboardRecordsDTO> RecordsDto;
    int64_t EndTs = 0, StartTs = 0;
    std::string Id;
    int32_t Score = 0, MaxScore = 0;
    std::optional<::TeamData> TeamData;
    std::vector<bool> ChestsState;  // opened; after the three chests, whether the player is done with the period

    bool IsFinished() const { return ChestsState.size() > 3 && ChestsState[3]; }
    void Fields(FieldList& f);
};

struct TeamsTournamentDTO
{
    std::optional<TeamLeaderboardRecordsDTO> TeamRecords;
    int64_t EndTs = 0, StartTs = 0;
    std::string Id;
    std::optional<LeaderboardRecordsDTO> UserRecords;
    std::optional<::TeamData> TeamData;
    int32_t Score = 0;
    int64_t LastClaimTs = 0;
    void Fields(FieldList& f);
};

struct RoyalLeagueDTO
{
    std::optional<LeaderboardRecordsDTO> RecordsDto;
    int64_t EndTs = 0;
    std::string Id;
    int32_t PrizeType = 0, UnlockLevel = 0, MaxLevel = 0;
    bool PrizeClaimed = false;
    void Fields(FieldList& f);
};

struct MyTeamTournamentDTO
{
    std::optional<LeaderboardRecordsDTO> RecordsDto;
    int64_t EndTs = 0, StartTs = 0;
    std::string Id;
    int32_t Score = 0;
    std::optional<::TeamData> TeamData;
    void Fields(FieldList& f);
};
