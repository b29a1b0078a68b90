#pragma once
#include "Engine/Services/Topic.h"
#include "Engine/Web/Web.h"

// The socket could not be opened, or is not open.
struct SocketFailure : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

// The server was reached and said no; the text is its status line, such as "401 Unauthorized".
struct HandshakeRefused : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

struct SocketText
{
    std::string Text;
};

struct SocketClosed
{
    std::string Reason;  // empty when this side closed it
};

// A socket of text frames. It can be opened again after it has closed; its topics stay.
class WebSocket : public Object
{
public:
    static constexpr size_t MaxFrame = 1 << 20;  // bytes; a longer one from the network closes the socket

    explicit WebSocket(Web& web);

    Task<> Open(WebRequest request, CancelToken token = {});  // throws SocketFailure or HandshakeRefused
    void Send(std::string frame);                             // throws SocketFailure when it is not open
    void Close() { End({}); }
    bool IsOpen() const { return _isOpen; }

    Topic<SocketText> Received;
    Topic<SocketClosed> Closed;

private:
    void Poll();
    void Handle(SocketInbox::Event event);
    void End(std::string reason);

    Web& _web;
    std::shared_ptr<SocketInbox> _inbox;  // of the current connection or attempt
    std::unique_ptr<ISocketPeer> _peer;
    std::exception_ptr _failure;  // of the last attempt
    bool _isOpen = false;
};
