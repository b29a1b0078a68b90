#pragma once
#include <functional>
#include <memory>
#include <string>

namespace Server
{
class GameServer;

// Brings a GameServer onto the network: HTTP/1.1, and a WebSocket at /socket. One thread serves everybody and never
// waits for a peer, so one that is slow or silent holds up nobody, and is dropped in time.
class HttpServer
{
public:
    struct Options
    {
        std::string Host = "127.0.0.1";
        int Port = 0;                  // 0: any that is free
        double Patience = 30;          // seconds in which a request must arrive whole, and its answer be taken
        size_t Room = 128 << 20;       // bytes that all requests and answers on their way may take
        size_t MostSockets = 0;        // realtime; 0: half as many as this process may open files
        std::function<int64_t()> Now;  // Unix seconds; none: by the machine's clock
    };

    HttpServer(GameServer& server, Options options);  // listens; throws when it cannot
    ~HttpServer();

    int Port() const;
    void StopOnSignals();  // SIGINT and SIGTERM
    void Run();            // until it is stopped
    void Stop();           // from any thread

private:
    class Listener;
    std::unique_ptr<Listener> _listener;
};
}  // namespace Server
