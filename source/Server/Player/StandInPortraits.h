#pragma once
#include "Engine/Web/WebAddress.h"
#include "Server/Calls/Call.h"

// An outside account brings its owner's photo. A stand-in account has none, so this server draws a pattern for it.
namespace Server::StandInPortraits
{
std::string AddressOf(const Call& call, std::string_view provider);  // of the caller's
std::string Get(Call& call, const WebAddress& address);              // a PNG file
}  // namespace Server::StandInPortraits
