#pragma once
#include "Engine/Web/WebAddress.h"
#include "Engine/Web/WebMessages.h"
#include "Server/Calls/Call.h"
#include "Server/Calls/Secrets.h"
#include "Server/Calls/Sockets.h"

namespace Server
{
struct Endpoint;
struct SampleWorld;

// The whole server but for how requests reach it (see Hosting). It has no clock and no thread of its own: whoever
// calls it tells the time, in Unix seconds, and calls from one thread at a time. Only its constructor throws.
class GameServer
{
public:
    static constexpr size_t LargestBody = 256 << 10, LargestFrame = 32 << 10;  // bytes

    GameServer(const Assets& assets, ServerSettings settings);
    ~GameServer();

    // The network that the request comes from is empty inside the game.
    WebAnswer Handle(const WebRequest& request, int64_t now, const std::string& network = {});
    static WebAnswer Refuse(const Refusal& refusal, int64_t now);  // for what cannot even be read as a request
    static WebAnswer RejectSession(int64_t now);                   // for a socket that Connect did not open

    SocketId Connect(const WebRequest& request, SocketLine line, int64_t now);  // 0: "401 Unauthorized"
    void Receive(SocketId socket, std::string_view frame, int64_t now);
    void Disconnect(SocketId socket) { _sockets.Forget(socket); }
    void DropSockets() { _sockets.CloseAll(); }

    // Lets the computer players do what is due, and saves what was answered from a power cut. Every request does so
    // too; this is for when none comes.
    void Advance(int64_t now);

    // Runs something in one transaction as that player, or as nobody. For tests and tools; passes on what it throws.
    void Act(PlayerId player, int64_t now, const std::function<void(Call&)>& action);

private:
    Call NewCall(PlayerId player, int64_t now);
    void InTransaction(const std::function<void()>& action);
    WebAnswer Serve(const WebRequest& request, int64_t now, const std::string& network);
    WebAnswer ServeOnce(Call& call, const std::string& requestId, const Endpoint& endpoint, const WebAddress& address);
    SocketFrame Answer(Call& call, SocketId socket, const SocketRequest& request);

    ServerSettings _settings;
    Definitions _definitions;
    Database _database;
    Signer _signer;
    Sockets _sockets;
    std::unique_ptr<const SampleWorld> _samples;
    bool _needsSampleWorld = false;
    int64_t _lastAdvance = 0;
};
}  // namespace Server
