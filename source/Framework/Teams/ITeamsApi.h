#pragma once
#include "Framework/Network/Response.h"
#include "Framework/Teams/TeamRequests.h"

// The server's teams. When a change of the player's own team succeeds, MyTeam shows it and DoneTeamUpdate was published
// before the call returns.
class ITeamsApi
{
public:
    virtual ~ITeamsApi() = default;

    virtual Task<ResponseOf<TeamData>> CreateTeam(CreateTeamDTO team) = 0;  // throws the server's errors
    virtual Task<Response> UpdateTeam(UpdateTeamDTO dto) = 0;

    // A sole leader first hands the lead on. Answers true when the team was deleted, since nobody would be left.
    virtual Task<ResponseOf<bool>> LeaveTeam() = 0;
    // In a closed team the player is then listed with the role JoinRequest.
    virtual Task<ResponseOf<TeamData>> JoinTeam(std::string teamId) = 0;
    virtual Task<ResponseOf<TeamData>> ChangeTeam(std::string teamId) = 0;  // stays when the new team refuses

    virtual Task<ResponseOf<std::vector<TeamData>>> SearchTeam(SearchTeamDTO dto) = 0;
    virtual Task<ResponseOf<std::vector<TeamData>>> GetTeamsToJoin() = 0;  // without their members
    virtual Task<ResponseOf<TeamData>> GetTeam(std::string teamId) = 0;
    virtual Task<ResponseOf<std::vector<TeamMember>>> GetMembers(std::string teamId) = 0;

    // These need a team. Promoting a join request accepts it; a new role shows when the team's channel reports it.
    virtual Task<Response> DeleteTeam() = 0;
    virtual Task<Response> Promote(TeamMember member) = 0;
    virtual Task<Response> Demote(TeamMember member) = 0;
    virtual Task<Response> Kick(TeamMember member) = 0;
};
