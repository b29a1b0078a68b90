#include "Server/Hosting/InProcessServer.h"
#include "Engine/Base/Clock.h"
#include "Engine/Base/Stopwatch.h"
#include "Engine/Web/WebAddress.h"
#include "Server/GameServer.h"
#include "Server/Hosting/JobQueue.h"
#include "Server/Hosting/LateSocket.h"
#include "Server/Player/Accounts.h"
#include "Server/Procedures.h"
#include <algorithm>

namespace Server
{
constexpr size_t MostCallsListed = 2000;

static InProcessServer::Received Summarize(const WebRequest& request)
{
    InProcessServer::Received call{request.Method + " ", request.Body, request.HeaderOf(Protocol::RequestIdHeader)};
    auto segments = WebAddress::Parse(request.Address).value_or(WebAddress()).Segments;
    if (segments.size() != 2 || segments[0] != "call")
    {
        for (const std::string& segment : segments) call.Name += "/" + segment;
        return call;
    }
    call.Name = segments[1];
    try
    {
        call.Payload = FromJson<RpcBody>(std::string_view(request.Body)).Payload.value_or("");
    }
    catch (const BadData&)
    {}  // the server tells the caller; the list shows the body as it came
    return call;
}

InProcessServer::InProcessServer(const Assets& assets, const Clock& clock, ServerSettings settings)
    : _clock(clock), _server(std::make_unique<GameServer>(assets, std::move(settings))),
      _jobs(std::make_shared<JobQueue>())
{}

InProcessServer::~InProcessServer()
{
    _jobs->Close();
    _server->DropSockets();
}

int64_t InProcessServer::Now() const { return UnixSeconds(_clock.Utc()); }

void InProcessServer::Send(const WebRequest& request, std::shared_ptr<PendingAnswer> answer)
{
    _jobs->Add([this, request, answer](GameServer&, int64_t) { Serve(request, answer); });
}

std::unique_ptr<ISocketPeer> InProcessServer::Connect(const WebRequest& request, std::shared_ptr<SocketInbox> inbox)
{
    auto socket = std::make_unique<LateSocket>(std::move(inbox), [this] { return PollsUntil("socket"); });
    socket->Server = ConnectThrough(_jobs, request, socket->Inbox);
    return socket;
}

void InProcessServer::Poll()
{
    const Stopwatch work;
    for (const auto& job : _jobs->Take()) job(*_server, Now());
    _server->Advance(Now());
    AnswerLate();
    WorkedMs += work.Milliseconds();
}

uint64_t InProcessServer::PollsUntil(std::string_view answer) const
{
    return MostPollsToAnswer == 0 ? 0 : Scramble(int64_t(_polls), answer) % uint64_t(MostPollsToAnswer);
}

void InProcessServer::AnswerLate()
{
    ++_polls;
    const auto isDue = [this](LateAnswer& late) {
        if (late.Due <= _polls) late.Pending->Set(std::move(late.Answer));
        return late.Due <= _polls;
    };
    std::erase_if(_late, isDue);
}

void InProcessServer::Serve(const WebRequest& request, std::shared_ptr<PendingAnswer> pending)
{
    if (Calls.size() == MostCallsListed) Calls.pop_front();
    const std::string name = Calls.emplace_back(Summarize(request)).Name;

    auto failure = TakeFailure(name);
    if (failure == Failure::NoAnswer) return;
    WebAnswer answer = failure == Failure::Fault         ? GameServer::Refuse(Refusal::Conflict("made to fail"), Now())
                       : failure == Failure::ServerError ? WebAnswer::Of(500, R"({"message":"made to fail","code":13})")
                                                         : _server->Handle(request, Now());
    if (failure == Failure::AnswerLost) return;
    if (auto held = _held.find(name); held != _held.end()) held->second.emplace_back(pending, std::move(answer));
    else if (MostPollsToAnswer == 0) pending->Set(std::move(answer));
    else _late.push_back({_polls + PollsUntil(name), pending, std::move(answer)});
}

std::optional<InProcessServer::Failure> InProcessServer::TakeFailure(const std::string& name)
{
    auto found = _failures.lower_bound(name);
    if (found == _failures.end() || found->first != name) return std::nullopt;
    return _failures.extract(found).mapped();
}

int InProcessServer::Count(std::string_view name) const
{
    return int(std::ranges::count(Calls, name, &Received::Name));
}

void InProcessServer::FailNext(const std::string& name, Failure failure, int times)
{
    while (times-- > 0) _failures.emplace(name, failure);
}

void InProcessServer::Hold(const std::string& name) { _held.try_emplace(name); }

void InProcessServer::Release(const std::string& name)
{
    for (auto& [pending, answer] : _held[name]) pending->Set(std::move(answer));
    _held.erase(name);
}

void InProcessServer::ExpireSessions() { _server->Act(0, Now(), Accounts::ExpireTokens); }
void InProcessServer::DropSockets() { _server->DropSockets(); }

void InProcessServer::ActAs(std::string_view playerId, const std::function<void(Call&)>& action)
{
    _server->Act(Ids::Player.Parse(playerId), Now(), action);
}

std::string InProcessServer::CallAs(std::string_view playerId, std::string_view procedure, std::string payload)
{
    std::string answer;
    ActAs(playerId, [&](Call& call) {
        call.Payload = std::move(payload);
        answer = RunProcedure(call, procedure);
    });
    return answer;
}
}  // namespace Server
