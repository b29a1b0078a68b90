#pragma once
#include "Engine/Web/IWebTransport.h"
#include <condition_variable>
#include <functional>

namespace Server
{
class GameServer;

// What waits to be done on a server inside the game, in the order in which it came. Any thread may use it.
class JobQueue
{
public:
    using Job = std::function<void(GameServer& server, int64_t now)>;

    void Add(Job job);
    void Close();  // nothing is added any more
    std::vector<Job> Take();
    std::vector<Job> WaitAndTake();  // empty once it is closed and all is taken

private:
    std::mutex _guard;
    std::condition_variable _changed;
    std::vector<Job> _jobs;
    bool _isClosed = false;
};

// A realtime socket whose opening, frames and closing are jobs of that queue.
std::unique_ptr<ISocketPeer> ConnectThrough(
    std::shared_ptr<JobQueue> jobs, const WebRequest& request, std::shared_ptr<SocketInbox> inbox);
}  // namespace Server
