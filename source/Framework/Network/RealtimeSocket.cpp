#include "Framework/Network/RealtimeSocket.h"
#include "Engine/Tasks/Loop.h"
#include "Framework/Network/Response.h"

RealtimeSocket::RealtimeSocket(Web& web) : _socket(web)
{
    _socket.Received.Subscribe(Life(), [this](const SocketText& frame) { Receive(frame.Text); });
    _socket.Closed.Subscribe(Life(), [this](const SocketClosed&) { _awaited.clear(); });
}

Task<ChatChannel> RealtimeSocket::JoinChat(std::string groupId)
{
    SocketFrame answer = co_await Ask({0, Protocol::Join, groupId, {}, {}});
    if (!answer.Channel) throw ResponseException("the answer names no channel");
    co_return *answer.Channel;
}

Task<> RealtimeSocket::LeaveChat(ChatChannel channel) { return Ask({0, Protocol::Leave, channel.Id, {}, {}}); }

Task<std::string> RealtimeSocket::WriteChatMessage(ChatChannel channel, std::string content)
{
    SocketFrame answer = co_await Ask({0, Protocol::Write, channel.Id, {}, content});
    co_return answer.MessageId.value_or("");
}

Task<> RealtimeSocket::UpdateChatMessage(ChatChannel channel, std::string messageId, std::string content)
{
    return Ask({0, Protocol::Update, channel.Id, messageId, content});
}

Task<> RealtimeSocket::RemoveChatMessage(ChatChannel channel, std::string messageId)
{
    return Ask({0, Protocol::Remove, channel.Id, messageId, {}});
}

Task<SocketFrame> RealtimeSocket::Ask(SocketRequest request)
{
    constexpr double AnswerSeconds = 10;
    if (!IsConnected()) throw ResponseException("the socket is not connected");

    const int64_t number = request.Number = ++_lastNumber;
    const Answer answer = _awaited[number] = std::make_shared<std::optional<SocketFrame>>();
    _socket.Send(ToJson(request));
    const CancelToken timeLimit = Memory()->Loop().After(AnswerSeconds);
    co_await WaitUntil([&] { return !_awaited.contains(number) || timeLimit.IsCancelled(); }, Life());

    _awaited.erase(number);
    if (!*answer) throw ResponseException("no answer on the socket");
    SocketFrame frame = std::move(**answer);
    if (!frame.Error.IsNull()) throw ResponseException::FromBody(-1, std::move(frame.Error));
    co_return frame;
}

void RealtimeSocket::Receive(const std::string& text)
{
    SocketFrame frame;
    try
    {
        FromJson(frame, std::string_view(text));
    }
    catch (const BadData& error)
    {
        return Log::Warning("A frame of the server cannot be read: {0}", error.what());
    }

    if (frame.Number != 0)
    {
        if (auto awaited = _awaited.extract(frame.Number)) *awaited.mapped() = std::move(frame);
    }
    else if (frame.Message)
    {
        if (frame.Channel) frame.Message->TeamId = frame.Channel->GroupId;
        ReceivedChannelMessage.Publish(*frame.Message);
    }
    else if (frame.Notification) ReceivedNotification.Publish(*frame.Notification);
}
