#include "Server/Hosting/BackgroundServer.h"
#include "Engine/Base/Clock.h"
#include "Server/GameServer.h"
#include "Server/Hosting/JobQueue.h"

namespace Server
{
BackgroundServer::BackgroundServer(const Assets& assets, const Clock& clock, ServerSettings settings)
    : _clock(clock), _now(UnixSeconds(clock.Utc())), _server(std::make_unique<GameServer>(assets, std::move(settings))),
      _jobs(std::make_shared<JobQueue>()), _worker([this] { Work(); })
{}

BackgroundServer::~BackgroundServer()
{
    _jobs->Close();
    _worker.join();
}

void BackgroundServer::Work()
{
    _server->Advance(_now);  // a new database gets its sample world while the game still loads
    for (auto jobs = _jobs->WaitAndTake(); !jobs.empty(); jobs = _jobs->WaitAndTake())
        for (const auto& job : jobs) job(*_server, _now);
}

void BackgroundServer::Send(const WebRequest& request, std::shared_ptr<PendingAnswer> answer)
{
    _jobs->Add([request, answer](GameServer& server, int64_t now) { answer->Set(server.Handle(request, now)); });
}

std::unique_ptr<ISocketPeer> BackgroundServer::Connect(const WebRequest& request, std::shared_ptr<SocketInbox> inbox)
{
    return ConnectThrough(_jobs, request, std::move(inbox));
}

void BackgroundServer::Poll()
{
    int64_t now = UnixSeconds(_clock.Utc());
    if (_now.exchange(now) != now) _jobs->Add([](GameServer& server, int64_t time) { server.Advance(time); });
}
}  // namespace Server
