#pragma once
#include "Engine/Web/IWebTransport.h"
#include "Server/Calls/ServerSettings.h"
#include <atomic>
#include <thread>

class Clock;

namespace Server
{
class GameServer;
class JobQueue;

// The server inside a game with a window: give it to Web::Route. It works on a thread of its own, so neither its
// queries nor the disk ever cost a frame.
class BackgroundServer : public IWebTransport
{
public:
    BackgroundServer(const Assets& assets, const Clock& clock, ServerSettings settings);
    ~BackgroundServer() override;  // finishes what it was given

    void Send(const WebRequest& request, std::shared_ptr<PendingAnswer> answer) override;
    std::unique_ptr<ISocketPeer> Connect(const WebRequest& request, std::shared_ptr<SocketInbox> inbox) override;
    void Poll() override;

private:
    void Work();

    const Clock& _clock;        // read by the main thread only,
    std::atomic<int64_t> _now;  // which leaves its time here
    std::unique_ptr<GameServer> _server;
    std::shared_ptr<JobQueue> _jobs;
    std::thread _worker;
};
}  // namespace Server
