#pragma once
#include "Engine/Web/WebMessages.h"
#include <deque>
#include <memory>
#include <mutex>

// Where the answer to one request is put: at once, later or never, from any thread.
class PendingAnswer
{
public:
    void Set(WebAnswer answer);  // the first counts
    bool IsAbandoned() const;    // whoever asked waits no longer

    // For Web.
    bool IsSet() const;
    WebAnswer Take();
    void Abandon();

private:
    mutable std::mutex _guard;
    std::optional<WebAnswer> _answer;
    bool _isAbandoned = false;
};

// What the far side of a socket tells the game, from any thread: Accept or Refuse, then frames, then Close.
class SocketInbox
{
public:
    struct Event
    {
        enum Kinds { Accepted, Refused, Frame, Closed } Kind;
        std::string Text;
    };

    void Accept() { Add({Event::Accepted, {}}); }
    void Refuse(std::string statusLine) { Add({Event::Refused, std::move(statusLine)}); }  // "401 Unauthorized"
    void Push(std::string frame) { Add({Event::Frame, std::move(frame)}); }
    void Close(std::string reason) { Add({Event::Closed, std::move(reason)}); }  // before Accept: unreachable

    void Add(Event event);

    // For WebSocket.
    std::optional<Event> Take();

private:
    std::mutex _guard;
    std::deque<Event> _events;
};

// The far side of one socket. The game destroys it when the socket is closed, by either side.
class ISocketPeer
{
public:
    virtual ~ISocketPeer() = default;
    virtual void Receive(std::string frame) = 0;  // from the game
    virtual void Poll() {}                        // once a frame
};

// What carries requests and sockets: the network, or a server inside this program (Web::Route).
// It is called on the main thread and must outlive the sockets that use it. The game sees what it answers in the next
// frame at the earliest.
class IWebTransport
{
public:
    virtual ~IWebTransport() = default;

    virtual void Send(const WebRequest& request, std::shared_ptr<PendingAnswer> answer) = 0;
    // May answer no peer when it refuses.
    virtual std::unique_ptr<ISocketPeer> Connect(const WebRequest& request, std::shared_ptr<SocketInbox> inbox) = 0;
    virtual void Poll() {}  // once a frame, before the game looks for answers
};
