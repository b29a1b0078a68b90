#include "Server/Hosting/JobQueue.h"
#include "Server/GameServer.h"

namespace Server
{
void JobQueue::Add(Job job)
{
    std::scoped_lock lock(_guard);
    if (!_isClosed) _jobs.push_back(std::move(job));
    _changed.notify_one();
}

void JobQueue::Close()
{
    std::scoped_lock lock(_guard);
    _isClosed = true;
    _changed.notify_one();
}

std::vector<JobQueue::Job> JobQueue::Take()
{
    std::scoped_lock lock(_guard);
    return std::exchange(_jobs, {});
}

std::vector<JobQueue::Job> JobQueue::WaitAndTake()
{
    std::unique_lock lock(_guard);
    _changed.wait(lock, [this] { return _isClosed || !_jobs.empty(); });
    return std::exchange(_jobs, {});
}

namespace
{
// It shares the queue, because a game's last tasks may hold their socket longer than the server lives.
class QueuedPeer : public ISocketPeer
{
public:
    QueuedPeer(std::shared_ptr<JobQueue> jobs, const WebRequest& request, std::shared_ptr<SocketInbox> inbox)
        : _jobs(std::move(jobs))
    {
        _jobs->Add([socket = _socket, request, inbox](GameServer& server, int64_t now) {
            SocketLine line{.Push = [inbox](const SharedFrame& frame) { inbox->Push(*frame); },
                .Close = [inbox] { inbox->Close("the server has closed the socket"); }};
            if ((*socket = server.Connect(request, std::move(line), now))) inbox->Accept();
            else inbox->Refuse(Protocol::UnauthorizedLine);
        });
    }

    ~QueuedPeer() override
    {
        _jobs->Add([socket = _socket](GameServer& server, int64_t) { server.Disconnect(*socket); });
    }

    void Receive(std::string frame) override
    {
        _jobs->Add([socket = _socket, frame](GameServer& server, int64_t now) { server.Receive(*socket, frame, now); });
    }

private:
    std::shared_ptr<JobQueue> _jobs;
    std::shared_ptr<SocketId> _socket = std::make_shared<SocketId>();  // only jobs read and write it
};
}  // namespace

std::unique_ptr<ISocketPeer> ConnectThrough(
    std::shared_ptr<JobQueue> jobs, const WebRequest& request, std::shared_ptr<SocketInbox> inbox)
{
    return std::make_unique<QueuedPeer>(std::move(jobs), request, std::move(inbox));
}
}  // namespace Server
