/*
 * Runs the client side of a WebSocket on an io_context that turns only inside Poll, so the
 * handlers run on the polling thread and need no locks. The constructor starts a chain in which
 * each handler begins the next step: resolve, connect, handshake, then one read after another.
 * What comes of it goes into the SocketInbox. Receive queues frames, which are written one at a
 * time.
 */
#include "Engine/Web/Socket/NetworkSocket.h"
#include "Engine/Web/WebAddress.h"
#include "Engine/Web/WebSocket.h"
#include <utility>

// The library's own coroutines are not used, and their headers do not suit every compiler.
#define BOOST_ASIO_DISABLE_CO_AWAIT
#include <boost/asio/connect.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket/stream.hpp>

namespace
{
namespace Asio = boost::asio;
namespace Beast = boost::beast;
using Tcp = Asio::ip::tcp;

class NetworkSocket final : public ISocketPeer
{
public:
    NetworkSocket(const WebRequest& request, WebAddress address, std::shared_ptr<SocketInbox> inbox, double patience)
        : _address(std::move(address)), _inbox(std::move(inbox)), _patience(patience)
    {
        using namespace std::chrono_literals;
        namespace Socket = Beast::websocket;
        // A silent server is pinged, and given up when it stays silent.
        _stream.set_option(Socket::stream_base::timeout{Socket::stream_base::none(), 60s, true});
        // The headers are copied into the closure, because the handshake comes after the
        // constructor has returned and the request may be gone by then.
        _stream.set_option(Socket::stream_base::decorator([headers = request.Headers](Socket::request_type& upgrade) {
            for (const WebHeader& header : headers) upgrade.set(header.Name, header.Value);
        }));
        _stream.read_message_max(WebSocket::MaxFrame);
        _stream.text(true);
        // The handlers hold a bare this. That works because they run only from Poll, and those
        // still waiting at the end are destroyed with _io without being called.
        _resolver.async_resolve(_address.Host, std::to_string(_address.Port),
            [this](Beast::error_code error, const Tcp::resolver::results_type& places) {
                if (!Failed(error)) Connect(places);
            });
    }

    void Receive(std::string frame) override
    {
        _outgoing.push_back(std::move(frame));
        _expectsReply = true;
        // A frame stays in the queue while it is written, so a size of 1 means that no write is
        // under way. With 2 or more, the handler in WriteNext goes on; the stream allows only one
        // write at a time.
        if (_outgoing.size() == 1) WriteNext();
    }

    void Poll() override
    {
        using std::chrono::steady_clock;
        const auto end = steady_clock::now() + std::chrono::duration_cast<steady_clock::duration>(_patience);
        // Waits only while a handshake or reply is due, and stops as soon as a handler clears the
        // flag. With a patience of 0 it is skipped.
        while (_expectsReply && steady_clock::now() < end && _io.run_one_until(end)) {}
        // Runs only handlers that are ready, without waiting; the rest stay in _io for the next
        // frame.
        for (int steps = 0; steps < MaxStepsPerFrame && _io.poll_one(); ++steps) {}
    }

private:
    static constexpr int MaxStepsPerFrame = 64;  // a flood of frames must not stop the game

    void Connect(const Tcp::resolver::results_type& places)
    {
        Asio::async_connect(_stream.next_layer(), places, [this](Beast::error_code error, const Tcp::endpoint&) {
            if (Failed(error)) return;
            // Small frames go out at once instead of being held back to fill a packet. Passing the
            // error keeps a failure here from throwing, and the handshake goes on regardless.
            _stream.next_layer().set_option(Tcp::no_delay(true), error);
            Handshake();
        });
    }

    void Handshake()
    {
        _stream.async_handshake(_greeting, _address.Authority(), _address.Target(), [this](Beast::error_code error) {
            _expectsReply = false;
            // Has to come before Failed, which would report a plain close and lose the status line
            // that _greeting holds.
            if (error == Beast::websocket::error::upgrade_declined)
                return _inbox->Refuse(std::to_string(_greeting.result_int()) + " " + std::string(_greeting.reason()));
            if (Failed(error)) return;
            _inbox->Accept();
            ReadNext();
        });
    }

    void ReadNext()
    {
        _stream.async_read(_incoming, [this](Beast::error_code error, size_t size) {
            if (Failed(error)) return;
            _expectsReply = false;
            _inbox->Push(std::string(static_cast<const char*>(_incoming.data().data()), size));
            // Without this the next message would be appended behind this one, and Push would copy
            // the old bytes from the front.
            _incoming.clear();
            ReadNext();
        });
    }

    void WriteNext()
    {
        _stream.async_write(Asio::buffer(_outgoing.front()), [this](Beast::error_code error, size_t) {
            if (Failed(error)) return;
            // Popped only now, because the write refers to the string's own bytes. Frames added
            // meanwhile do not move it, as a deque keeps its elements in place on push_back.
            _outgoing.pop_front();
            if (!_outgoing.empty()) WriteNext();
        });
    }

    bool Failed(Beast::error_code error)
    {
        if (!error) return false;
        _expectsReply = false;
        // A read and a write can both fail and close twice; WebSocket lets go of the inbox at the
        // first and ignores the second.
        _inbox->Close(error.message());
        return true;
    }

    WebAddress _address;
    std::shared_ptr<SocketInbox> _inbox;
    std::chrono::duration<double> _patience;
    bool _expectsReply = true;

    // The operations that are still open at the end refer to these three, and are freed with _io.
    Beast::websocket::response_type _greeting;
    Beast::flat_buffer _incoming;
    std::deque<std::string> _outgoing;

    // Stands before the resolver and the stream, which are built on it and must be destroyed
    // first.
    Asio::io_context _io;
    Tcp::resolver _resolver{_io};
    Beast::websocket::stream<Tcp::socket, false> _stream{_io};
};
}  // namespace

std::unique_ptr<ISocketPeer> ConnectOverNetwork(
    const WebRequest& request, std::shared_ptr<SocketInbox> inbox, double patience)
{
    std::optional<WebAddress> address = WebAddress::Parse(request.Address);
    if (address && address->Scheme == "ws")
        return std::make_unique<NetworkSocket>(request, std::move(*address), std::move(inbox), patience);
    inbox->Close("the address of a socket begins with ws://");
    return nullptr;
}
