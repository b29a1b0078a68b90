#pragma once
#include "Engine/Web/WebAddress.h"
#include "Server/Calls/Call.h"

// An outside account brings its owner's photo. A stand-in account has none, so this server draws a pattern for it.
namespace Server::StandInPortraits
{
std::string AddressOf(const Call& call, std::string_view provider);  // of the caller's
// A portrait's address as the caller reaches this server, which its owner may do by another name. Empty for any other
// address: what players send shall not lead the games of others to a stranger's site.
std::string AddressFor(const Call& call, std::string_view stored);
std::string Get(Call& call, const WebAddress& address);  // a PNG file
}  // namespace Server::StandInPortraits
