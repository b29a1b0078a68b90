#pragma once
#include "Framework/Teams/TeamData.h"
#include "Framework/Tournament/Leaderboard.h"

// What the server answers about the running tournaments. Times are Unix seconds.

struct LevelTournamentDTO
{
    LeaderboardRecordsDTO RecordsDto;
    int32_t EndTs = 0;
    std::string Id;
    void Fields(FieldList& f);
};

struct InTeamTournamentDTO
{
    LeaderboardRecordsDTO RecordsDto;
    int32_t EndTs = 0, StartTs = 0;
    std::string Id;
    int32_t Score = 0, MaxScore = 0;
    ::TeamData TeamData;
    std::vector<bool> ChestsState;  // opened
    void Fields(FieldList& f);
};

struct TeamsTournamentDTO
{
    TeamLeaderboardRecordsDTO TeamRecords;
    int64_t EndTs = 0, StartTs = 0;
    std::string Id;
    LeaderboardRecordsDTO UserRecords;
    ::TeamData TeamData;
    int32_t Score = 0;
    int64_t LastClaimTs = 0;
    void Fields(FieldList& f);
};

struct RoyalLeagueDTO
{
    LeaderboardRecordsDTO RecordsDto;
    int64_t EndTs = 0;
    std::string Id;
    int32_t PrizeType = 0, UnlockLevel = 0, MaxLevel = 0;
    bool PrizeClaimed = false;
    void Fields(FieldList& f);
};

struct MyTeamTournamentDTO
{
    LeaderboardRecordsDTO RecordsDto;
    int32_t EndTs = 0, StartTs = 0;
    std::string Id;
    int32_t Score = 0;
    ::TeamData TeamData;
    void Fields(FieldList& f);
};
