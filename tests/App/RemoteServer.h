#pragma once
#include "Server/GameServer.h"
#include "Server/Network/ServingThread.h"

// A server on a port of this machine, until it is destroyed.
struct RemoteServer
{
    Server::GameServer Rules;
    Server::HttpServer Http;
    std::optional<Server::ServingThread> Serving{Http};

    RemoteServer(const Assets& assets, const Server::ServerSettings& settings, int port)
        : Rules(assets, settings), Http(Rules, {.Port = port, .Now = {}})
    {}
    void Stop() { Serving.reset(); }
};
