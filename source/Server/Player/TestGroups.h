#pragma once
#include "Server/Calls/Call.h"

// A/B tests. A player's group is drawn when it is first asked for, and kept when the shares change.
namespace Server::TestGroups
{
std::string GetAll(Call& call);
std::string LeaveAll(Call& call);

void Place(Call& call, const std::string& test, const std::string& group);  // empty: in none
}  // namespace Server::TestGroups
