#pragma once
#include "Server/Network/HttpServer.h"
#include <thread>

namespace Server
{
// Runs a server on a thread of its own, until this is destroyed.
class ServingThread
{
public:
    explicit ServingThread(HttpServer& server) : _server(server) {}
    ~ServingThread() { _server.Stop(); }

private:
    HttpServer& _server;
    std::jthread _thread{[this] { _server.Run(); }};
};
}  // namespace Server
