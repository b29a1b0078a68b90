#pragma once
#include "Framework/Tournament/ILeaderboardApi.h"

class IGameServerConnection;

class LeaderboardApi : public ILeaderboardApi
{
public:
    explicit LeaderboardApi(IGameServerConnection& connection) : _connection(connection) {}

    Task<Response> CreateLeaderboard(CreateLeaderboardDTO dto) override;
    Task<ResponseOf<LeaderboardRecordsDTO>> GetPlayersRecords(RequestRecordsDTO dto) override;
    Task<ResponseOf<LeaderboardRecordsDTO>> GetRecordsByIds(RequestRecordsDTO dto) override;
    Task<ResponseOf<TeamLeaderboardRecordsDTO>> GetTeamRecords(RequestRecordsDTO dto) override;

private:
    IGameServerConnection& _connection;
};
