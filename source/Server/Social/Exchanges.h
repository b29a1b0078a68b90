#pragma once
#include "Framework/Users/UserHeader.h"
#include "Server/Calls/Call.h"

// A member asks the team for something, such as lives, and teammates send it. Each has one request at a time.
namespace Server::Exchanges
{
std::string GetAll(Call& call);
std::string RequestGift(Call& call);
std::string RequestDonation(Call& call);
std::string SendGift(Call& call);
std::string SendDonation(Call& call);

void AddMarks(Call& call, Metadata& profile);
}  // namespace Server::Exchanges
