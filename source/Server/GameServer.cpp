#include "Server/GameServer.h"
#include "Engine/Base/Clock.h"
#include "Engine/Base/Log.h"
#include "Engine/Base/ParseNumber.h"
#include "Framework/Bank/RuleViolation.h"
#include "Framework/Storage/Period.h"
#include "Server/Endpoints.h"
#include "Server/Player/Accounts.h"
#include "Server/Samples/ComputerPlayers.h"
#include "Server/Samples/SampleWorld.h"
#include "Server/Social/Chat.h"

namespace Server
{
namespace
{
constexpr int64_t SecondsBetweenAdvances = 2, LongestWaitInQueue = 365 * Day;
constexpr size_t LongestRequestId = 128;

// A repeat may come late: while one device waits for the network, the player plays on with another.
constexpr int64_t RoomForAnswers = 1 << 20, BytesBesideAnswer = 100, AnswersBetweenCleanUps = 256;  // of one player
constexpr size_t LongestAnswerKept = 2000;
constexpr std::string_view TooLongToKeep = "{}";
constexpr const char* ContentTypeHeader = "Content-Type";

// The codes that go with the statuses in the body of an error.
int CodeOf(int status)
{
    switch (status)
    {
    case Protocol::UnauthorizedStatus: return Protocol::UnauthenticatedCode;
    case 403: return 7;
    case 404: return 5;
    case 409: return 9;
    case 500: return 13;
    default: return 3;
    }
}

WebAnswer ErrorOf(int status, const std::string& message, const char* faultKey = nullptr)
{
    Json body = Json::Object{{"message", message}, {"code", CodeOf(status)}};
    if (faultKey)
    {
        body["IsFault"] = true;
        body["Error"] = message;
        body["FaultKey"] = faultKey;
    }
    return WebAnswer::Of(status, body.Text());
}

// What the exception that is being handled means for the caller.
WebAnswer CurrentError()
{
    try
    {
        throw;
    }
    catch (const Refusal& refusal)
    {
        return ErrorOf(refusal.Status, refusal.what(), refusal.FaultKey);
    }
    catch (const RuleViolation& violation)
    {
        return ErrorOf(409, violation.what(), Refusal::GeneralKey);
    }
    catch (const Unauthorized& error)
    {
        return ErrorOf(Protocol::UnauthorizedStatus, error.what());
    }
    catch (const DatabaseError& error)
    {
        // A full disk, as a rule. No fault: the game keeps the request and sends it again.
        Log::Warning("The server cannot use its database: {0}", error.what());
        return ErrorOf(500, "the server cannot use its database");
    }
    catch (const std::exception& error)
    {
        Log::Exception(error, "serving a request");
        return ErrorOf(500, "the server has failed");
    }
}

WebAnswer Dated(WebAnswer answer, int64_t now)
{
    answer.SetHeader(Protocol::DateHeader, Clock::ToHttp(UtcTime(std::chrono::seconds(now))));
    if (answer.HeaderOf(ContentTypeHeader).empty()) answer.SetHeader(ContentTypeHeader, Endpoint::JsonType);
    return answer;
}

Accounts::Session SessionOf(Call& call, const WebRequest& request)
{
    std::string header = request.HeaderOf(Protocol::AuthorizationHeader);
    if (!header.starts_with(Protocol::BearerPrefix)) throw Unauthorized("a session is needed");
    return Accounts::OfToken(call, std::string_view(header).substr(Protocol::BearerPrefix.size()));
}

void Admit(Call& call, const Endpoint& endpoint, const WebRequest& request)
{
    if (endpoint.Needs == Endpoint::WithSession) call.Player = SessionOf(call, request).Player;
    if (endpoint.Needs == Endpoint::WithServerKey &&
        !SameSecret(request.HeaderOf(Protocol::ServerKeyHeader), call.Settings.Key))
        throw Unauthorized("the server key is wrong");
    if (endpoint.Needs == Endpoint::WithTableToken &&
        !SameSecret(request.HeaderOf("xc-token"), call.Settings.TableToken))
        throw Unauthorized("the table token is wrong");
}

// A device's clock may be wrong either way, and its request must count all the same. A time in the future is
// believed only where the clock is the server's too: it was set back while the request waited.
int64_t SecondsInQueue(const WebRequest& request, int64_t now, bool isSameClock)
{
    const std::string header = request.HeaderOf(Protocol::RequestTimeHeader);
    const std::optional<int64_t> madeAt = header.empty() ? now : ParseNumber(header);
    if (!madeAt) throw Refusal::BadInput("the time of the request is no number");
    return now - std::clamp(*madeAt, now - LongestWaitInQueue, isSameClock ? now + LongestWaitInQueue : now);
}

void KeepAnswer(Call& call, const std::string& requestId, const WebAnswer& answer)
{
    const std::string_view body =
        answer.Text->size() > LongestAnswerKept ? TooLongToKeep : std::string_view(*answer.Text);
    const int64_t row = call.Db.Insert("INSERT INTO answers (player, request, status, body) VALUES (?1, ?2, ?3, ?4)",
        call.Player, requestId, answer.Status, body);

    // Only now and then, since counting them takes longer than most calls. Not at every 256th row number: those may
    // all be another player's.
    if (Scramble(row) % AnswersBetweenCleanUps != 0) return;
    call.Db.Run("DELETE FROM answers WHERE player = ?1 AND id <= (SELECT max(id) FROM (SELECT id,"
                " sum(length(CAST(body AS BLOB)) + ?3) OVER (ORDER BY id DESC) AS taken"
                " FROM answers WHERE player = ?1) WHERE taken > ?2)",
        call.Player, RoomForAnswers, BytesBesideAnswer);
}

std::optional<WebAnswer> KeptAnswer(Call& call, const std::string& requestId)
{
    Rows row =
        call.Db.Query("SELECT status, body FROM answers WHERE player = ?1 AND request = ?2", call.Player, requestId);
    return row.Next() ? std::optional(WebAnswer::Of(row.Int(0), row.Text(1))) : std::nullopt;
}

// Only the answer to the writing of a document is too long to keep: it is the document that stays, perhaps a newer one
// of another device. The repeat gets what stands there by now.
WebAnswer AnswerAgain(Call& call, WebAnswer first, const Endpoint& endpoint, WebAddress address)
{
    std::string& procedure = address.Segments.back();
    if (*first.Text != TooLongToKeep || !procedure.starts_with("set_")) return first;
    procedure.replace(0, 3, "get");
    call.Payload.clear();
    return WebAnswer::Of(200, endpoint.Serve(call, address));
}
}  // namespace

GameServer::GameServer(const Assets& assets, ServerSettings settings)
    : _settings(std::move(settings)), _definitions(assets), _database(_settings.File, _settings.Storage),
      _signer(_database), _samples(SampleWorld::Read(assets)),
      _needsSampleWorld(_settings.HasSampleWorld && !_database.Number("SELECT 1 FROM players LIMIT 1"))
{}

GameServer::~GameServer() = default;

Call GameServer::NewCall(PlayerId player, int64_t now)
{
    return {_database, _definitions, _settings, _signer, _sockets, now, player, {}};
}

// Socket messages that the action produces are held until the caller delivers them.
void GameServer::InTransaction(const std::function<void()>& action)
{
    try
    {
        Transaction transaction(_database);
        action();
        transaction.Commit();
    }
    catch (...)
    {
        _sockets.Discard();
        throw;
    }
}

void GameServer::Act(PlayerId player, int64_t now, const std::function<void(Call&)>& action)
{
    Call call = NewCall(player, now);
    if (_needsSampleWorld) InTransaction([&] { _samples->Create(call); });
    _needsSampleWorld = false;
    InTransaction([&] { action(call); });
    _sockets.Deliver();
}

void GameServer::Advance(int64_t now)
{
    if (std::abs(now - _lastAdvance) < SecondsBetweenAdvances) return;
    _lastAdvance = now;
    _sockets.CloseExpired(now);
    try
    {
        Act(0, now, [&](Call& call) { ComputerPlayers::Advance(call, _samples->StockPhrases); });
        _database.Sync();
    }
    catch (const std::exception& error)
    {
        Log::Warning("The server's regular work has failed: {0}", error.what());
    }
}

WebAnswer GameServer::Handle(const WebRequest& request, int64_t now, const std::string& network)
{
    Advance(now);
    try
    {
        WebAnswer answer = Serve(request, now, network);
        _sockets.Deliver();
        return Dated(std::move(answer), now);
    }
    catch (const std::exception&)
    {
        return Dated(CurrentError(), now);
    }
}

WebAnswer GameServer::Refuse(const Refusal& refusal, int64_t now)
{
    return Dated(ErrorOf(refusal.Status, refusal.what(), refusal.FaultKey), now);
}

WebAnswer GameServer::RejectSession(int64_t now)
{
    return Dated(ErrorOf(Protocol::UnauthorizedStatus, "the session is not valid"), now);
}

WebAnswer GameServer::Serve(const WebRequest& request, int64_t now, const std::string& network)
{
    if (_needsSampleWorld) throw DatabaseError("the sample world is not written yet");
    if (request.Body.size() > LargestBody) throw Refusal(413, "the body is too large");
    auto address = WebAddress::Parse(request.Address);
    if (!address) throw Refusal::BadInput("the address is malformed");
    const Endpoint* endpoint = Endpoint::Find(request.Method, *address);
    if (!endpoint) throw Refusal::NotFound("nothing is served at that address with that method");

    Call call = NewCall(0, now);
    call.Payload = request.Body;
    call.Host = address->Host.empty() ? request.HeaderOf("Host") : address->Authority();
    call.Network = network;
    Admit(call, *endpoint, request);
    std::string requestId = request.HeaderOf(Protocol::RequestIdHeader);
    if (call.Player && !requestId.empty())
    {
        call.Waited = SecondsInQueue(request, now, call.Settings.SharesPlayersClock);
        return ServeOnce(call, requestId, *endpoint, *address);
    }

    std::string body;
    InTransaction([&] { body = endpoint->Serve(call, *address); });
    WebAnswer answer = WebAnswer::Of(200, std::move(body));
    answer.SetHeader(ContentTypeHeader, endpoint->ContentType);
    return answer;
}

// The game sends a queued request again when it has not heard the answer, which it then gets without a second effect.
WebAnswer GameServer::ServeOnce(
    Call& call, const std::string& requestId, const Endpoint& endpoint, const WebAddress& address)
{
    if (requestId.size() > LongestRequestId) throw Refusal::BadInput("the request id is too long");
    if (auto first = KeptAnswer(call, requestId)) return AnswerAgain(call, std::move(*first), endpoint, address);
    WebAnswer answer;
    try
    {
        InTransaction([&] {
            answer = WebAnswer::Of(200, endpoint.Serve(call, address));
            KeepAnswer(call, requestId, answer);
        });
    }
    catch (const std::exception&)
    {
        answer = CurrentError();
        if (answer.Status < 500) InTransaction([&] { KeepAnswer(call, requestId, answer); });
    }
    return answer;
}

SocketId GameServer::Connect(const WebRequest& request, SocketLine line, int64_t now)
{
    try
    {
        Call call = NewCall(0, now);
        const Accounts::Session session = SessionOf(call, request);
        return _sockets.Open(session.Player, std::move(line), session.ExpiresAt);
    }
    catch (const std::exception&)
    {
        CurrentError();  // logs what is the server's own fault
        return 0;
    }
}

void GameServer::Receive(SocketId socket, std::string_view frame, int64_t now)
{
    Call call = NewCall(_sockets.PlayerOf(socket), now);
    if (!call.Player) return;
    SocketFrame answer;
    try
    {
        if (frame.size() > LargestFrame) throw Refusal(413, "the frame is too large");
        const bool isFlooding = !_sockets.CountFrame(socket, now);
        call.Payload = frame;
        auto request = call.Read<SocketRequest>();
        answer.Number = request.Number;  // also of a refusal, or the game would wait for the answer
        if (isFlooding) throw Refusal(429, "too many requests at once");
        InTransaction([&] { answer = Answer(call, socket, request); });
    }
    catch (const std::exception&)
    {
        answer = {.Number = answer.Number, .Error = Json::Parse(*CurrentError().Text)};
    }
    _sockets.Send(socket, answer);  // before the echo of a message, so that its sender knows its id by then
    _sockets.Deliver();
}

SocketFrame GameServer::Answer(Call& call, SocketId socket, const SocketRequest& request)
{
    SocketFrame answer{.Number = request.Number};
    auto channel = [&] { return Chat::ChannelOfCaller(call, request.ChannelId); };
    if (request.Action == Protocol::Join)
    {
        _sockets.Listen(socket, channel());
        answer.Channel = ChatChannel{request.ChannelId, request.ChannelId};
    }
    else if (request.Action == Protocol::Leave) _sockets.StopListening(socket, Ids::Team.Parse(request.ChannelId));
    else if (request.Action == Protocol::Write) answer.MessageId = Chat::Write(call, channel(), request.Content);
    else if (request.Action == Protocol::Update) Chat::Update(call, channel(), request.MessageId, request.Content);
    else if (request.Action == Protocol::Remove) Chat::Remove(call, channel(), request.MessageId);
    else throw Refusal::BadInput("there is no such action");
    return answer;
}
}  // namespace Server
