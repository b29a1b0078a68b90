#include "Framework/Tournament/LeaderboardApi.h"
#include "Framework/Network/IGameServerConnection.h"

Task<Response> LeaderboardApi::CreateLeaderboard(CreateLeaderboardDTO dto)
{
    return _connection->Rpc("leaderboard_create", dto);
}

Task<ResponseOf<LeaderboardRecordsDTO>> LeaderboardApi::GetPlayersRecords(RequestRecordsDTO dto)
{
    return Caught(_connection->Rpc<LeaderboardRecordsDTO>("leaderboard_players", dto));
}

Task<ResponseOf<LeaderboardRecordsDTO>> LeaderboardApi::GetRecordsByIds(RequestRecordsDTO dto)
{
    return Caught(_connection->Rpc<LeaderboardRecordsDTO>("leaderboard_players_id", dto));
}

Task<ResponseOf<TeamLeaderboardRecordsDTO>> LeaderboardApi::GetTeamRecords(RequestRecordsDTO dto)
{
    return Caught(_connection->Rpc<TeamLeaderboardRecordsDTO>("leaderboard_teams", dto));
}
