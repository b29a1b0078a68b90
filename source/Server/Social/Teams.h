#pragma once
#include "Framework/Network/Protocol.h"
#include "Framework/Teams/TeamData.h"
#include "Server/Calls/Call.h"

namespace Server::Teams
{
std::string Create(Call& call);
std::string Update(Call& call);
std::string Search(Call& call);
std::string GetData(Call& call);
std::string GetCurrent(Call& call);
GroupList List(Call& call, int64_t limit);  // those with room first
void Delete(Call& call, TeamId team);       // by its leader

TeamId WithId(Call& call, std::string_view id);                  // refuses when there is none
TeamData Summary(Call& call, TeamId team);                       // without its members
TeamData WithMembers(Call& call, TeamId team, TeamRole lowest);  // the caller is shown also when they only ask to join
void Disband(Call& call, TeamId team);
}  // namespace Server::Teams
