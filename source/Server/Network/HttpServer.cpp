#include "Server/Network/HttpServer.h"
#include "Engine/Base/Clock.h"
#include "Engine/Base/Log.h"
#include "Engine/Web/WebAddress.h"
#include "Server/GameServer.h"
#include <deque>
#include <list>
#include <sys/resource.h>
#include <utility>

// The library's own coroutines are not used, and their headers do not suit every compiler.
#define BOOST_ASIO_DISABLE_CO_AWAIT
#include <boost/asio/ip/network_v6.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/signal_set.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>

namespace Server
{
namespace
{
namespace Asio = boost::asio;
namespace Beast = boost::beast;
namespace Http = Beast::http;
using Tcp = Asio::ip::tcp;
using HttpRequest = Http::request<Http::string_body>;
using ErrorCode = Beast::error_code;

constexpr uint32_t LargestHeader = 16 << 10;  // bytes
constexpr size_t MostUnsentFrames = 1000;

class HttpConnection;
class SocketConnection;

// What all connections share. Those that have lasted longest come first, and give way to newcomers.
struct Host
{
    GameServer& Game;
    std::function<int64_t()> Now;
    std::chrono::milliseconds Patience;
    const size_t Room, MostSockets;
    size_t Taken = 0;                        // of the room
    std::list<HttpConnection*> Waiting{};    // for their peers
    std::list<SocketConnection*> Sockets{};  // whose players have signed in
};

// Sockets stay open, and would leave nothing for requests.
size_t HalfOfAllFiles()
{
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    return files.rlim_cur / 2;
}

// A household has one IPv4 address, but 2^64 of IPv6, which count as one.
std::string NetworkOf(const Tcp::socket& socket)
{
    ErrorCode hasGone;
    const Asio::ip::address address = socket.remote_endpoint(hasGone).address();
    if (!address.is_v6() || address.to_v6().is_v4_mapped()) return address.to_string();
    return Asio::ip::make_network_v6(address.to_v6(), 64).canonical().to_string();
}

WebRequest RequestOf(HttpRequest& message)
{
    WebRequest request;
    request.Method = std::string(message.method_string());
    request.Address = std::string(message.target());
    request.Body = std::move(message.body());
    for (const auto& field : message)
        request.Headers.push_back({std::string(field.name_string()), std::string(field.value())});
    return request;
}

// A connection that has become a realtime socket. Like an HttpConnection it lives while an operation holds it.
class SocketConnection : public std::enable_shared_from_this<SocketConnection>
{
public:
    explicit SocketConnection(Host& host) : _host(host) {}
    ~SocketConnection()
    {
        _host.Sockets.remove(this);
        _host.Game.Disconnect(_id);
    }

    bool Admit(const WebRequest& request)
    {
        // The server forgets the line before this object ends.
        SocketLine line{.Push = [this](SharedFrame frame) { Push(std::move(frame)); }, .Close = [this] { Drop(); }};
        _id = _host.Game.Connect(request, std::move(line), _host.Now());
        return _id != 0;
    }

    void Accept(Tcp::socket socket, const HttpRequest& upgrade)
    {
        _stream.emplace(std::move(socket));
        _host.Sockets.push_back(this);
        if (_host.Sockets.size() > _host.MostSockets) _host.Sockets.front()->Drop();
        // A silent game is pinged, and given up when it stays silent.
        _stream->set_option(Beast::websocket::stream_base::timeout{_host.Patience, 4 * _host.Patience, true});
        _stream->read_message_max(2 * GameServer::LargestFrame);  // up to here the sender is still told what is wrong
        _stream->async_accept(upgrade, [self = shared_from_this()](ErrorCode error) {
            if (error) return;
            self->Read();
            self->WriteNext();
        });
    }

private:
    void Read()
    {
        _stream->async_read(_buffer, [self = shared_from_this()](ErrorCode error, size_t) {
            if (error) return self->Drop();
            std::string frame = Beast::buffers_to_string(self->_buffer.data());
            self->_buffer.clear();
            self->_host.Game.Receive(self->_id, frame, self->_host.Now());
            self->Read();
        });
    }

    void Push(SharedFrame frame)
    {
        if (_unsent.size() >= MostUnsentFrames) return Drop();
        _unsent.push_back(std::move(frame));
        if (!_isBusy) WriteNext();
    }

    void WriteNext()
    {
        _isBusy = !_unsent.empty();
        if (!_isBusy) return;
        _stream->async_write(Asio::buffer(*_unsent.front()), [self = shared_from_this()](ErrorCode error, size_t) {
            if (error) return self->Drop();
            self->_unsent.pop_front();
            self->WriteNext();
        });
    }

    void Drop()
    {
        _host.Sockets.remove(this);
        ErrorCode ignored;
        _stream->next_layer().close(ignored);
    }

    Host& _host;
    SocketId _id = 0;
    std::optional<Beast::websocket::stream<Tcp::socket>> _stream;
    Beast::flat_buffer _buffer;
    std::deque<SharedFrame> _unsent;
    bool _isBusy = true;  // with the handshake, later with a frame
};

class HttpConnection : public std::enable_shared_from_this<HttpConnection>
{
public:
    HttpConnection(Host& host, Tcp::socket socket) : _host(host), _stream(std::move(socket)) {}
    ~HttpConnection() { GiveBackRoom(); }

    void Read()
    {
        _parser.emplace();
        _parser->header_limit(LargestHeader);
        _parser->body_limit(GameServer::LargestBody);
        TakeRoom(0);
        _stream.expires_after(_host.Patience);
        Http::async_read_header(_stream, _buffer, *_parser, [self = shared_from_this()](ErrorCode error, size_t) {
            if (error) self->Refuse(error);
            else self->ReadBody();
        });
    }

    void Drop()
    {
        GiveBackRoom();
        _stream.close();
    }

private:
    void ReadBody()
    {
        if (!_parser->is_done())
        {
            TakeRoom(_parser->content_length().value_or(GameServer::LargestBody));
            _buffer.reserve(LargestHeader);  // or the body would come in 512 bytes at a time
        }
        Http::async_read(_stream, _buffer, *_parser, [self = shared_from_this()](ErrorCode error, size_t) {
            if (error) self->Refuse(error);
            else self->Serve(self->_parser->get());
        });
    }

    // Whoever has waited longest gives way to a newcomer: so strangers who never finish what they send, or never read
    // what they asked for, can neither use up the memory nor keep others out.
    void TakeRoom(size_t bytes)
    {
        GiveBackRoom();
        _place = _host.Waiting.insert(_host.Waiting.end(), this);
        _taken = 2 * LargestHeader + bytes;
        _host.Taken += _taken;
        while (_host.Taken > _host.Room && _host.Waiting.front() != this) _host.Waiting.front()->Drop();
    }

    void GiveBackRoom()
    {
        if (_taken == 0) return;
        _host.Waiting.erase(_place);
        _host.Taken -= std::exchange(_taken, 0);
    }

    void Serve(HttpRequest& message)
    {
        WebRequest request = RequestOf(message);
        bool wantsSocket =
            Beast::websocket::is_upgrade(message) &&
            WebAddress::Parse(request.Address).value_or(WebAddress()).Segments == std::vector<std::string>{"socket"};
        if (!wantsSocket)
            return Answer(_host.Game.Handle(request, _host.Now(), NetworkOf(_stream.socket())), message.keep_alive());

        auto socket = std::make_shared<SocketConnection>(_host);
        if (socket->Admit(request)) socket->Accept(_stream.release_socket(), message);
        else Answer(GameServer::RejectSession(_host.Now()), false);
    }

    void Refuse(ErrorCode error)
    {
        bool isMalformed = error.category() == make_error_code(Http::error::bad_method).category() &&
                           error != Http::error::end_of_stream;
        if (!isMalformed) return;  // the peer has gone, or its time is up
        int status = error == Http::error::body_limit ? 413 : error == Http::error::header_limit ? 431 : 400;
        Answer(
            GameServer::Refuse(Refusal(status, "the request cannot be read: " + error.message()), _host.Now()), false);
    }

    void Answer(WebAnswer answer, bool staysOpen)
    {
        _response = {};
        _response.result(unsigned(answer.Status));
        for (const WebHeader& header : answer.Headers) _response.set(header.Name, header.Value);
        _response.body() = std::move(answer.Text).value_or("");
        _response.keep_alive(staysOpen);
        _response.prepare_payload();
        TakeRoom(_response.body().size());
        _stream.expires_after(_host.Patience);
        Http::async_write(_stream, _response, [self = shared_from_this(), staysOpen](ErrorCode error, size_t) {
            if (error) return;
            if (staysOpen) return self->Read();
            self->_stream.socket().shutdown(Tcp::socket::shutdown_send, error);
            self->Drain();
        });
    }

    // Closing with bytes unread would reset the connection, and the peer might lose the answer.
    void Drain()
    {
        _buffer.clear();
        _stream.async_read_some(_buffer.prepare(LargestHeader), [self = shared_from_this()](ErrorCode error, size_t) {
            if (!error) self->Drain();
        });
    }

    Host& _host;
    size_t _taken = 0;  // of the room, at this place among those who wait
    std::list<HttpConnection*>::iterator _place;
    Beast::tcp_stream _stream;
    Beast::flat_buffer _buffer{4 * LargestHeader};
    std::optional<Http::request_parser<Http::string_body>> _parser;
    Http::response<Http::string_body> _response;
};
}  // namespace

class HttpServer::Listener
{
public:
    Listener(GameServer& game, const Options& options)
        : _host{game, options.Now ? options.Now : [] { return UnixSeconds(Clock().Utc()); },
              std::chrono::milliseconds(int64_t(options.Patience * 1000)), options.Room,
              options.MostSockets ? options.MostSockets : HalfOfAllFiles()},
          _acceptor(_work, Tcp::resolver(_work).resolve(options.Host, std::to_string(options.Port))->endpoint())
    {
        EverySecond();
    }

    int Port() const { return _acceptor.local_endpoint().port(); }
    void Run()
    {
        while (!_work.stopped()) RunUntilFault();
    }
    void Stop() { _work.stop(); }
    void StopOnSignals()
    {
        _signals.add(SIGINT);
        _signals.add(SIGTERM);
        _signals.async_wait([this](ErrorCode, int) { Stop(); });
    }

private:
    void RunUntilFault()
    {
        try
        {
            _work.run();
        }
        catch (const std::exception& error)  // there is no memory, as a rule: that ends one connection, not all
        {
            Log::Exception(error, "serving a connection");
        }
    }

    void Accept()
    {
        _isAccepting = true;
        _acceptor.async_accept([this](ErrorCode error, Tcp::socket socket) {
            _isAccepting = false;
            if (error == Asio::error::no_descriptors && !_host.Waiting.empty())
            {
                _host.Waiting.front()->Drop();
                return Accept();
            }
            if (error) return;  // the next second tries again
            socket.set_option(Tcp::no_delay(true), error);
            std::make_shared<HttpConnection>(_host, std::move(socket))->Read();
            Accept();
        });
    }

    void EverySecond()
    {
        _timer.expires_after(std::chrono::seconds(1));
        _timer.async_wait([this](ErrorCode) { EverySecond(); });
        if (!_isAccepting) Accept();
        _host.Game.Advance(_host.Now());
    }

    Host _host;  // outlives the connections, which end with _work
    Asio::io_context _work{1};
    Tcp::acceptor _acceptor;
    Asio::signal_set _signals{_work};
    Asio::steady_timer _timer{_work};
    bool _isAccepting = false;
};

HttpServer::HttpServer(GameServer& server, Options options)
{
    try
    {
        _listener = std::make_unique<Listener>(server, options);
    }
    catch (const boost::system::system_error& error)
    {
        throw std::runtime_error(
            Format("The server cannot listen on {0}:{1}: {2}.", options.Host, options.Port, error.code().message()));
    }
}

HttpServer::~HttpServer() = default;

int HttpServer::Port() const { return _listener->Port(); }
void HttpServer::StopOnSignals() { _listener->StopOnSignals(); }
void HttpServer::Run() { _listener->Run(); }
void HttpServer::Stop() { _listener->Stop(); }
}  // namespace Server
