#pragma once
#include "Engine/Web/WebSocket.h"
#include "Framework/Network/Protocol.h"
#include <map>

// The socket on which the game server pushes notifications and the team's messages. One object serves the whole run,
// however often it connects. A request that is refused or gets no answer throws a ResponseException.
class RealtimeSocket : public Object
{
public:
    explicit RealtimeSocket(Web& web);

    Task<> Connect(WebRequest handshake) { return _socket.Open(std::move(handshake)); }
    void Close() { _socket.Close(); }
    bool IsConnected() const { return _socket.IsOpen(); }

    Task<ChatChannel> JoinChat(std::string groupId);  // a channel is left when the socket closes
    Task<> LeaveChat(ChatChannel channel);
    Task<std::string> WriteChatMessage(ChatChannel channel, std::string content);  // the id of the new message
    Task<> UpdateChatMessage(ChatChannel channel, std::string messageId, std::string content);
    Task<> RemoveChatMessage(ChatChannel channel, std::string messageId);

    Topic<ServerNotification> ReceivedNotification;
    Topic<TeamMessage> ReceivedChannelMessage;
    Topic<SocketClosed>& Closed() { return _socket.Closed; }

private:
    using Answer = std::shared_ptr<std::optional<SocketFrame>>;

    Task<SocketFrame> Ask(SocketRequest request);
    void Receive(const std::string& text);

    WebSocket _socket;
    std::map<int64_t, Answer> _awaited;  // by the number of the request
    int64_t _lastNumber = 0;
};
