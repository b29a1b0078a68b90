#pragma once
#include "Server/GameServer.h"
#include "Server/Network/HttpServer.h"
#include <thread>

// A server on a port of this machine, until it is destroyed.
struct RemoteServer
{
    Server::GameServer Rules;
    Server::HttpServer Http;
    std::thread Worker{[this] { Http.Run(); }};

    RemoteServer(const Assets& assets, const Server::ServerSettings& settings, int port)
        : Rules(assets, settings), Http(Rules, {.Port = port, .Now = {}})
    {}
    ~RemoteServer() { Stop(); }
    void Stop()
    {
        Http.Stop();
        if (Worker.joinable()) Worker.join();
    }
};
