#pragma once
#include "Framework/Teams/TeamData.h"
#include "Server/Calls/Call.h"

namespace Server
{
struct Membership
{
    TeamId Team = 0;  // also the one that the player only asks to join
    TeamRole Role = TeamRole::JoinRequest;

    bool IsMember() const { return Team && Role != TeamRole::JoinRequest; }
    bool Leads() const { return Team && Role <= TeamRole::CoLeader; }
};
}  // namespace Server

// Who is in which team, and in which role. Every change is told in the team's channel, in the name of the member
// concerned. In SQL a role below 3 is that of a real member.
namespace Server::Members
{
inline constexpr int32_t Places = 50;

std::string Join(Call& call);
std::string Change(Call& call);  // also leaves the former team, unless the new one refuses
void Leave(Call& call, TeamId team);
void Promote(Call& call, TeamId team, PlayerId player);  // of a join request: accepts it
void Demote(Call& call, TeamId team, PlayerId player);
void Kick(Call& call, TeamId team, PlayerId player);  // of a join request: turns it down

void Expel(Call& call, TeamId team, PlayerId player);  // whoever calls; the player is told too

Membership Of(Call& call, PlayerId player);
TeamId TeamOfCaller(Call& call);                // refuses whoever is no member
bool HasJoinedSince(Call& call, int64_t time);  // the caller
int64_t Count(Call& call, TeamId team);

// Without any check or message.
void Add(Call& call, TeamId team, PlayerId player, TeamRole role);
void Remove(Call& call, PlayerId player);
void Recount(Call& call, TeamId team);  // its size and its score
}  // namespace Server::Members
