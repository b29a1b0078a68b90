#pragma once
#include "Engine/Services/Service.h"
#include "Framework/Tournament/ITournamentApi.h"

class IGameServerConnection;

class TournamentApi : public ITournamentApi
{
public:
    Task<ResponseOf<LevelTournamentDTO>> GetLevelTournament() override;
    Task<ResponseOf<PendingPrizeDTO>> ClaimLevelTournament(std::string tournamentId) override;
    Task<ResponseOf<InTeamTournamentDTO>> GetInTeamTournament() override;
    Task<ResponseOf<PendingPrizeDTO>> ClaimInTeamTournament(std::string tournamentId) override;
    Task<Response> OpenInTeamTournamentChest(int32_t index) override;
    Task<ResponseOf<RoyalLeagueDTO>> GetRoyalLeagueTournament() override;
    Task<ResponseOf<PendingPrizeDTO>> ClaimRoyalLeagueTournament(std::string tournamentId) override;
    Task<ResponseOf<TeamsTournamentDTO>> GetTeamsTournament() override;
    Task<ResponseOf<TeamsTournamentDTO>> ClaimTeamsTournament() override;

private:
    Service<IGameServerConnection> _connection;
};
