#include "Server/Calls/Sockets.h"
#include "Engine/Data/Fields.h"

namespace Server
{
constexpr size_t MostSocketsOfOnePlayer = 4;
constexpr int MostFramesInOneSecond = 20;

static SharedFrame TextOf(const SocketFrame& frame) { return std::make_shared<const std::string>(ToJson(frame)); }

static void RemoveFromIndex(auto& index, int64_t key, SocketId socket)
{
    auto found = index.find(key);
    if (found != index.end() && found->second.erase(socket) && found->second.empty()) index.erase(found);
}

SocketId Sockets::Open(PlayerId player, SocketLine line, int64_t expiresAt)
{
    SocketId socket = ++_last;
    _open[socket] = {.Player = player, .Line = std::move(line), .ExpiresAt = expiresAt};
    auto& own = _ofPlayer[player];
    own.insert(socket);
    if (own.size() > MostSocketsOfOnePlayer) Close(*own.begin());
    return socket;
}

void Sockets::Forget(SocketId socket)
{
    Listen(socket, 0);
    RemoveFromIndex(_ofPlayer, PlayerOf(socket), socket);
    _open.erase(socket);
}

void Sockets::Close(SocketId socket)
{
    _open.at(socket).Line.Close();
    Forget(socket);
}

void Sockets::CloseExpired(int64_t now)
{
    std::vector<SocketId> expired;
    for (const auto& [id, socket] : _open)
        if (socket.ExpiresAt <= now) expired.push_back(id);
    for (SocketId socket : expired) Close(socket);
}

void Sockets::CloseAll()
{
    while (!_open.empty()) Close(_open.begin()->first);
}

PlayerId Sockets::PlayerOf(SocketId socket) const
{
    auto found = _open.find(socket);
    return found == _open.end() ? 0 : found->second.Player;
}

bool Sockets::CountFrame(SocketId socket, int64_t now)
{
    Socket& from = _open.at(socket);
    if (std::exchange(from.Second, now) != now) from.Frames = 0;
    return ++from.Frames <= MostFramesInOneSecond;
}

void Sockets::Listen(SocketId socket, TeamId team)
{
    auto found = _open.find(socket);
    if (found == _open.end()) return;
    RemoveFromIndex(_ofChannel, std::exchange(found->second.Channel, team), socket);
    if (team) _ofChannel[team].insert(socket);
}

void Sockets::StopListening(SocketId socket, TeamId team)
{
    if (auto found = _open.find(socket); found != _open.end() && found->second.Channel == team) Listen(socket, 0);
}

void Sockets::Send(SocketId socket, const SocketFrame& frame)
{
    if (auto found = _open.find(socket); found != _open.end()) found->second.Line.Push(TextOf(frame));
}

void Sockets::SendToAll(const Index& index, int64_t key, const SocketFrame& frame)
{
    auto found = index.find(key);
    if (found == index.end()) return;
    const SharedFrame text = TextOf(frame);
    for (SocketId socket : found->second) _open.at(socket).Line.Push(text);
}

void Sockets::Notify(PlayerId player, ServerNotification notification)
{
    if (!IsOnline(player)) return;
    _waiting.push_back([=, this] { SendToAll(_ofPlayer, player, {.Notification = notification}); });
}

void Sockets::Broadcast(TeamId team, TeamMessage message)
{
    if (!_ofChannel.contains(team)) return;
    const ChatChannel channel{Ids::Team(team), Ids::Team(team)};
    _waiting.push_back([=, this] { SendToAll(_ofChannel, team, {.Channel = channel, .Message = message}); });
}

void Sockets::Evict(PlayerId player)
{
    _waiting.push_back([=, this] {
        if (auto found = _ofPlayer.find(player); found != _ofPlayer.end())
            for (SocketId socket : found->second) Listen(socket, 0);
    });
}

void Sockets::Deliver()
{
    for (const auto& deliver : std::exchange(_waiting, {})) deliver();
}
}  // namespace Server
