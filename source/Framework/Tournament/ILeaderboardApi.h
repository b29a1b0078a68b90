#pragma once
#include "Framework/Network/Response.h"
#include "Framework/Tournament/Leaderboard.h"

// The server's rankings: "Level_Leaderboard" and "Team_Leaderboard", each also with "_" and a location behind it.
class ILeaderboardApi
{
public:
    virtual ~ILeaderboardApi() = default;

    virtual Task<Response> CreateLeaderboard(CreateLeaderboardDTO dto) = 0;  // throws the server's errors
    virtual Task<ResponseOf<LeaderboardRecordsDTO>> GetPlayersRecords(RequestRecordsDTO dto) = 0;
    virtual Task<ResponseOf<LeaderboardRecordsDTO>> GetRecordsByIds(RequestRecordsDTO dto) = 0;  // of its OwnersId
    virtual Task<ResponseOf<TeamLeaderboardRecordsDTO>> GetTeamRecords(RequestRecordsDTO dto) = 0;
};
