/*
 * Keeps one socket going over the transport that Web picks. Open starts an attempt with a fresh
 * inbox and waits, while Poll lets the peer work and turns the inbox's events into state and
 * topics. The _inbox pointer identifies the attempt: once it differs from a kept copy, that
 * attempt has ended or been replaced.
 */
#include "Engine/Web/WebSocket.h"
#include "Engine/Tasks/Loop.h"

WebSocket::WebSocket(Web& web) : _web(web)
{
    web._loop.Every(FrameLoop::Hook::Incoming, Life(), [this] { Poll(); });
}

Task<> WebSocket::Open(WebRequest request, CancelToken token)
{
    CancelSource wanted(token, _web.Life());
    wanted.Token().ThrowIfCancelled();
    Close();

    std::string fault;
    auto attempt = _inbox = std::make_shared<SocketInbox>();
    _failure = nullptr;
    if (IWebTransport* transport = _web.TransportFor(request, fault)) _peer = transport->Connect(request, attempt);
    else attempt->Close(fault);

    const FrameLoop& loop = _web._loop;
    const double end = loop.RealTime() + request.TimeLimit - FrameLoop::Slack;
    // Cancellation is a condition here, not a token for WaitUntil, so that the code below can end
    // the attempt before it throws.
    co_await WaitUntil([&] { return _isOpen || _inbox != attempt || loop.RealTime() >= end || wanted.IsCancelled(); });

    // End resets _inbox, so after a timeout the co_return below is passed over and the stored
    // failure is thrown.
    if (_inbox == attempt && (!_isOpen || wanted.IsCancelled())) End("no answer in time");
    wanted.Token().ThrowIfCancelled();
    if (_inbox == attempt) co_return;
    if (_failure) std::rethrow_exception(_failure);
    throw SocketFailure("the socket was closed");
}

void WebSocket::Send(std::string frame)
{
    if (!_isOpen || !_peer) throw SocketFailure("the socket is not open");
    _peer->Receive(std::move(frame));
}

void WebSocket::Poll()
{
    if (!_inbox || !_web.Exists()) return;
    if (_web.IsUnplugged) return End("there is no network");
    if (_peer) _peer->Poll();

    // What a receiver causes is left for the next frame, so an echo cannot keep this one from ending.
    const auto inbox = _inbox;
    std::vector<SocketInbox::Event> events;
    while (auto event = inbox->Take()) events.push_back(std::move(*event));
    for (SocketInbox::Event& event : events)
    {
        // A receiver may have closed or reopened the socket, and the remaining events belong to
        // the old connection.
        if (_inbox != inbox) return;
        try
        {
            Handle(std::move(event));
        }
        catch (...)
        {
            Log::Exception(std::current_exception(), "receiving from a socket");
        }
    }
}

void WebSocket::Handle(SocketInbox::Event event)
{
    switch (event.Kind)
    {
    case SocketInbox::Event::Accepted: _isOpen = true; break;
    case SocketInbox::Event::Frame: Received.Publish({std::move(event.Text)}); break;
    case SocketInbox::Event::Closed: End(std::move(event.Text)); break;
    case SocketInbox::Event::Refused:
        // Copies the text, which is needed again, and comes first because End stores a
        // SocketFailure that the next line replaces.
        End(event.Text);
        _failure = std::make_exception_ptr(HandshakeRefused(event.Text));
        break;
    }
}

void WebSocket::End(std::string reason)
{
    _inbox.reset();
    _peer.reset();
    if (!reason.empty()) _failure = std::make_exception_ptr(SocketFailure(reason));
    // Published last, when the state is already reset, so a receiver may open the socket again. An
    // attempt that never opened publishes nothing.
    if (std::exchange(_isOpen, false)) Closed.Publish({std::move(reason)});
}
