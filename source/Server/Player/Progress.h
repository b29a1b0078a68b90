#pragma once
#include "Server/Calls/Call.h"

namespace Server::Progress
{
std::string AddRecord(Call& call);  // what a win has earned: for the wallet, the events and the tournaments
std::string Reset(Call& call);
}  // namespace Server::Progress
