#include "Framework/Tournament/TournamentApi.h"
#include "Framework/Network/IGameServerConnection.h"

Task<ResponseOf<LevelTournamentDTO>> TournamentApi::GetLevelTournament()
{
    return Caught(_connection->Rpc<LevelTournamentDTO>("level_tournament_get"));
}

Task<ResponseOf<PendingPrizeDTO>> TournamentApi::ClaimLevelTournament(std::string tournamentId)
{
    return Caught(_connection->Rpc<PendingPrizeDTO>("level_tournament_claim", tournamentId));
}

Task<ResponseOf<InTeamTournamentDTO>> TournamentApi::GetInTeamTournament()
{
    return Caught(_connection->Rpc<InTeamTournamentDTO>("in_team_tournament_get"));
}

Task<ResponseOf<PendingPrizeDTO>> TournamentApi::ClaimInTeamTournament(std::string tournamentId)
{
    return Caught(_connection->Rpc<PendingPrizeDTO>("in_team_tournament_claim", tournamentId));
}

Task<Response> TournamentApi::OpenInTeamTournamentChest(int32_t index)
{
    return Caught(_connection->Rpc("in_team_tournament_open_chest", index));
}

Task<ResponseOf<RoyalLeagueDTO>> TournamentApi::GetRoyalLeagueTournament()
{
    return Caught(_connection->Rpc<RoyalLeagueDTO>("royal_league_get"));
}

Task<ResponseOf<PendingPrizeDTO>> TournamentApi::ClaimRoyalLeagueTournament(std::string tournamentId)
{
    return Caught(_connection->Rpc<PendingPrizeDTO>("royal_league_claim", tournamentId));
}

Task<ResponseOf<TeamsTournamentDTO>> TournamentApi::GetTeamsTournament()
{
    return Caught(_connection->Rpc<TeamsTournamentDTO>("teams_tournament_get"));
}

Task<ResponseOf<TeamsTournamentDTO>> TournamentApi::ClaimTeamsTournament()
{
    return Caught(_connection->Rpc<TeamsTournamentDTO>("teams_tournament_claim"));
}
