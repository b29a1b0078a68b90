#pragma once
#include "Framework/Network/Response.h"
#include "Framework/Prize/PendingPrizeDTO.h"
#include "Framework/Tournament/TournamentAnswers.h"

// The four tournaments. The server computes standings and prizes, and grants a prize when it is claimed; a claimed
// prize without an Id means that there is none.
class ITournamentApi
{
public:
    virtual ~ITournamentApi() = default;

    virtual Task<ResponseOf<LevelTournamentDTO>> GetLevelTournament() = 0;
    virtual Task<ResponseOf<PendingPrizeDTO>> ClaimLevelTournament(std::string tournamentId) = 0;

    virtual Task<ResponseOf<InTeamTournamentDTO>> GetInTeamTournament() = 0;
    virtual Task<ResponseOf<PendingPrizeDTO>> ClaimInTeamTournament(std::string tournamentId) = 0;
    virtual Task<Response> OpenInTeamTournamentChest(int32_t index) = 0;

    virtual Task<ResponseOf<RoyalLeagueDTO>> GetRoyalLeagueTournament() = 0;
    virtual Task<ResponseOf<PendingPrizeDTO>> ClaimRoyalLeagueTournament(std::string tournamentId) = 0;

    virtual Task<ResponseOf<TeamsTournamentDTO>> GetTeamsTournament() = 0;
    virtual Task<ResponseOf<TeamsTournamentDTO>> ClaimTeamsTournament() = 0;
};
