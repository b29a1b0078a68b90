#pragma once
#include "Engine/Services/Service.h"
#include "Framework/Tournament/ILeaderboardApi.h"

class IGameServerConnection;

class LeaderboardApi : public ILeaderboardApi
{
public:
    Task<Response> CreateLeaderboard(CreateLeaderboardDTO dto) override;
    Task<ResponseOf<LeaderboardRecordsDTO>> GetPlayersRecords(RequestRecordsDTO dto) override;
    Task<ResponseOf<LeaderboardRecordsDTO>> GetRecordsByIds(RequestRecordsDTO dto) override;
    Task<ResponseOf<TeamLeaderboardRecordsDTO>> GetTeamRecords(RequestRecordsDTO dto) override;

private:
    Service<IGameServerConnection> _connection;
};
