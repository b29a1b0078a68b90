#pragma once
#include "Framework/Users/UserHeader.h"
#include "Framework/Users/UserRequests.h"
#include "Server/Calls/Call.h"

// Who somebody is: devices, outside accounts, custom ids and session tokens.
namespace Server::Accounts
{
PlayerId OfDevice(Call& call, std::string_view deviceId);  // 0 when it is unknown
PlayerId CreateForDevice(Call& call, std::string_view deviceId);
PlayerId OfCustomId(Call& call, std::string_view customId);  // 0 when this server does not know the id

struct Session
{
    PlayerId Player;
    int64_t ExpiresAt;  // Unix seconds
};
std::string IssueToken(Call& call, PlayerId player);
Session OfToken(Call& call, std::string_view token);  // throws Unauthorized
void ExpireTokens(Call& call);                        // all that were issued so far

std::string LinkGoogle(Call& call);
std::string LinkFacebook(Call& call);
std::string LinkApple(Call& call);
LinkResponseDTO Link(Call& call, std::string_view provider, std::string_view token);
void AddLink(Call& call, std::string_view provider, std::string_view outsideId);  // unchecked
void AddMarks(Call& call, Metadata& profile);
}  // namespace Server::Accounts
