#pragma once
#include "Server/Calls/Call.h"

// Chests that a player owns: their contents are rolled when they are given, and they open a while after activation.
namespace Server::Bundles
{
std::string GetAll(Call& call);
std::string Source(Call& call);
std::string Activate(Call& call);
std::string ReduceTime(Call& call);
std::string Open(Call& call);
std::string ForceOpen(Call& call);
}  // namespace Server::Bundles
