#include "Meta/Teams/TeamRoles.h"

MemberActions MemberActions::Of(std::optional<TeamRole> viewer, TeamRole member)
{
    if (!viewer || *viewer > TeamRole::CoLeader || *viewer >= member) return {};
    return {.Kick = true, .Promote = int(member) - int(*viewer) > 1, .Demote = member == TeamRole::CoLeader};
}

const char* TeamRoleKey(TeamRole role)
{
    switch (role)
    {
    case TeamRole::Leader: return "Leader";
    case TeamRole::CoLeader: return "CoLeader";
    case TeamRole::JoinRequest: return "JoinRequest";
    default: return "Member";
    }
}

const char* TeamTypeKey(TeamType type)
{
    if (type == TeamType::Open) return "Open_TeamType";
    return type == TeamType::Closed ? "Closed_TeamType" : "Unspecified_TeamType";
}
