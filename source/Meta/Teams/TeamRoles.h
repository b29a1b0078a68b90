#pragma once
#include "Framework/Teams/TeamData.h"
#include <optional>

// What one member may do to another.
struct MemberActions
{
    bool Kick = false, Promote = false, Demote = false;

    static MemberActions Of(std::optional<TeamRole> viewer, TeamRole member);  // no viewer's role: not in the team
    bool operator==(const MemberActions&) const = default;
};

const char* TeamRoleKey(TeamRole role);  // of its name in the texts
const char* TeamTypeKey(TeamType type);
