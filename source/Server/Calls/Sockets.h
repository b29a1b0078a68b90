#pragma once
#include "Framework/Network/Protocol.h"
#include "Server/Calls/Ids.h"
#include <functional>
#include <map>
#include <set>

namespace Server
{
using SocketId = int64_t;

// One text for all who hear it: a thousand games that are slow to take a long message must not each hold a copy.
using SharedFrame = std::shared_ptr<const std::string>;

// The way back to one game. Neither function may call the server.
struct SocketLine
{
    std::function<void(SharedFrame frame)> Push;
    std::function<void()> Close;
};

// The open realtime sockets, and the channels they listen to.
class Sockets
{
public:
    // A player's oldest makes room when there are too many.
    SocketId Open(PlayerId player, SocketLine line, int64_t expiresAt);
    void Forget(SocketId socket);    // the game has closed it
    void CloseExpired(int64_t now);  // with their sessions; the game signs in anew
    void CloseAll();

    PlayerId PlayerOf(SocketId socket) const;       // 0 when it is closed
    bool CountFrame(SocketId socket, int64_t now);  // false: no game sends so many in one second
    bool IsOnline(PlayerId player) const { return _ofPlayer.contains(player); }
    void Listen(SocketId socket, TeamId team);  // to this channel only; 0: to none
    void StopListening(SocketId socket, TeamId team);
    void Send(SocketId socket, const SocketFrame& frame);

    // What a call has to tell waits for its end: Deliver when it is committed, Discard when it is undone.
    void Notify(PlayerId player, ServerNotification notification);
    void Broadcast(TeamId team, TeamMessage message);
    void Evict(PlayerId player);  // from the channel
    void Deliver();
    void Discard() { _waiting.clear(); }

private:
    struct Socket
    {
        PlayerId Player = 0;
        TeamId Channel = 0;
        SocketLine Line;
        int64_t ExpiresAt = 0;
        int64_t Second = 0;  // of its last frame
        int Frames = 0;      // in that second
    };
    using Index = std::map<int64_t, std::set<SocketId>>;
    void Close(SocketId socket);
    void SendToAll(const Index& index, int64_t key, const SocketFrame& frame);

    SocketId _last = 0;
    std::map<SocketId, Socket> _open;
    Index _ofPlayer, _ofChannel;
    std::vector<std::function<void()>> _waiting;
};
}  // namespace Server
