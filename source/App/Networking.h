#pragma once
#include "Framework/Network/NetworkSettings.h"

class Assets;
class CommandLine;
class Scope;
struct Launch;

void AddNetworkOptions(CommandLine& options, Launch& launch);               // --server, --offline and the like
NetworkSettings ReadNetworkSettings(Assets& assets, const Launch& launch);  // the authored ones, or with --server
void AddNetworking(Scope& project, const Launch& launch);                   // Web, Device and the server's client
