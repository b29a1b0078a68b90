#pragma once
#include "Server/Calls/Call.h"

namespace Server::Profiles
{
std::string Get(Call& call);  // without a payload the caller's own, which alone tells of links and tournaments
std::string GetByUsername(Call& call);
std::string Change(Call& call);
std::string Search(Call& call);
void SetTimeZone(Call& call);
}  // namespace Server::Profiles
