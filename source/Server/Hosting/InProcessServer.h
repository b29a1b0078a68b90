#pragma once
#include "Engine/Web/IWebTransport.h"
#include "Server/Calls/ServerSettings.h"
#include <functional>
#include <map>

class Clock;

namespace Server
{
class GameServer;
class JobQueue;
struct Call;

// The server inside a game without a window, or inside a test: give it to Web::Route. It works when the frame loop
// polls it, by the game's own clock, so every run is the same. Several games may share one.
class InProcessServer : public IWebTransport
{
public:
    InProcessServer(const Assets& assets, const Clock& clock, ServerSettings settings);
    ~InProcessServer() override;

    void Send(const WebRequest& request, std::shared_ptr<PendingAnswer> answer) override;
    std::unique_ptr<ISocketPeer> Connect(const WebRequest& request, std::shared_ptr<SocketInbox> inbox) override;
    void Poll() override;

    // ---- for tests ----
    // A request's name is that of its procedure, "wallet_get"; any other's is its method and path, "POST /friends".

    struct Received
    {
        std::string Name, Payload, RequestId;
    };
    std::deque<Received> Calls;  // the latest two thousand, also those that were made to fail
    int Count(std::string_view name) const;

    enum class Failure { Fault, ServerError, NoAnswer, AnswerLost };  // only with the last is the request carried out
    void FailNext(const std::string& name, Failure failure, int times = 1);
    void StopFailing() { _failures.clear(); }
    void Hold(const std::string& name);  // such requests are carried out, but their answers wait
    void Release(const std::string& name);

    // Each answer takes up to so many, so they overtake each other and what the sockets bring; games poll every frame.
    int MostPollsToAnswer = 0;
    void ExpireSessions();
    void DropSockets();
    int64_t Now() const;
    double WorkedMs = 0;  // what it has taken from the frames; a window's server works beside them

    // As any player: calls a procedure and answers its payload, or does anything else. Both throw what is refused.
    std::string CallAs(std::string_view playerId, std::string_view procedure, std::string payload = {});
    void ActAs(std::string_view playerId, const std::function<void(Call&)>& action);

private:
    struct LateAnswer
    {
        uint64_t Due;  // poll
        std::shared_ptr<PendingAnswer> Pending;
        WebAnswer Answer;
    };
    uint64_t PollsUntil(std::string_view answer) const;
    void AnswerLate();
    void Serve(const WebRequest& request, std::shared_ptr<PendingAnswer> pending);
    std::optional<Failure> TakeFailure(const std::string& name);

    const Clock& _clock;
    std::unique_ptr<GameServer> _server;
    std::shared_ptr<JobQueue> _jobs;
    std::multimap<std::string, Failure> _failures;
    std::map<std::string, std::vector<std::pair<std::shared_ptr<PendingAnswer>, WebAnswer>>> _held;
    std::vector<LateAnswer> _late;
    uint64_t _polls = 0;
};
}  // namespace Server
