#include "Framework/Network/Connection.h"
#include "Engine/Tasks/Loop.h"
#include "Engine/Web/Device.h"
#include "Framework/Network/WebRequestAdapter.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/PlayerPrefsPro.h"

namespace
{
constexpr double CallSeconds = 5;  // for a sign-in and for a remote procedure

// Holds a flag up while it lives.
class RaisedFlag
{
public:
    explicit RaisedFlag(bool& flag) : _flag(flag) { _flag = true; }
    RaisedFlag(const RaisedFlag&) = delete;
    ~RaisedFlag() { _flag = false; }

private:
    bool& _flag;
};

bool RejectsSession(const std::exception& error)
{
    if (auto* answer = dynamic_cast<const ResponseException*>(&error))
        return answer->GrpcStatusCode == Protocol::UnauthenticatedCode ||
               answer->StatusCode == Protocol::UnauthorizedStatus;
    return dynamic_cast<const HandshakeRefused*>(&error) &&
           std::string_view(error.what()) == Protocol::UnauthorizedLine;
}

Task<std::string> WithoutText(Task<> request)
{
    co_await request;
    co_return std::string();
}
}  // namespace

Connection::Connection(GameServerClient& client, RealtimeSocket& socket, const IOnlineTime& onlineTime,
    const Clock& clock, Device& device, PlayerPrefsPro& preferences, KeyStore keyStore, FrameLoop& loop)
    : _client(client), _socket(socket), _onlineTime(onlineTime), _clock(clock), _device(device),
      _preferences(preferences), _keyStore(keyStore), _loop(loop),
      _unanswered(preferences, Life(),
          [this](const UnansweredCall& call) { return CallOnce(call.Procedure, call.Payload, call.Stamp, false); })
{
    _socket.Closed().Subscribe(Life(), [this](const SocketClosed& closed) {
        if (!closed.Reason.empty()) SocketError.Publish(SocketFailure(closed.Reason));
    });
}

// ---- the session ----

Task<bool> Connection::EnsureSession()
{
    const int failedBefore = _failedSignIns;
    co_await WaitUntil([this] { return !_isAuthenticatingSession; }, Life());
    if (HasValidSession()) co_return true;
    // Callers share the sign-in they waited for: else thirty reads would wait five seconds each, one after another.
    if (_failedSignIns != failedBefore) co_return false;

    RaisedFlag authenticating(_isAuthenticatingSession);
    try
    {
        if (TryToRestoreSession()) co_return true;
        if (co_await Authenticate()) co_return true;
    }
    catch (const ResponseException& error)
    {
        if (error.StatusCode != -1) Log::Warning("The server refuses the sign-in: {0}", error.what());
    }
    catch (const std::exception& error)
    {
        Log::Warning("The player cannot be signed in: {0}", error.what());
    }
    ++_failedSignIns;
    co_return false;
}

bool Connection::HasValidSession() const { return _session && !_session->HasExpired(_onlineTime.UtcNow()); }

bool Connection::TryToRestoreSession()
{
    if (!_preferences.HasKey(SessionTokenKey)) return false;
    _session = PlayerSession::Restore(_keyStore.Unseal(_preferences.GetString(SessionTokenKey)).value_or(""));
    return HasValidSession();
}

Task<bool> Connection::Authenticate()
{
    const int disconnectsBefore = _disconnects;
    const std::string customId = _preferences.GetString(CustomIdKey);
    const std::string deviceId = customId.empty() ? DeviceId() : std::string();
    Task<SessionPtr> signIn = customId.empty() ? _client.AuthenticateDevice(deviceId, _loop.After(CallSeconds))
                                               : _client.AuthenticateCustom(customId, _loop.After(CallSeconds));
    SessionPtr session = co_await signIn;
    if (_disconnects != disconnectsBefore) co_return co_await Authenticate();  // the account was switched meanwhile

    _session = std::move(session);
    if (!_session) co_return false;
    if (customId.empty()) _preferences.SetString(UdidKey, deviceId);
    StoreSession();
    co_return HasValidSession();
}

std::string Connection::DeviceId()
{
    // A new id is a new account, so the one that was used last goes first.
    const std::string last = _preferences.GetString(UdidKey);
    if (std::string id = _device.Id(last); id != Device::UnknownId) return id;
    if (!last.empty()) return last;
    Log::Warning("Failed to identify device ID. Creating new Guid");
    return NewGuid();
}

void Connection::StoreSession()
{
    try
    {
        _preferences.SetString(SessionTokenKey, _keyStore.Seal(_session->AuthToken));
    }
    catch (const std::exception& error)  // the value is still good for this run
    {
        Log::Warning("The session cannot be kept for the next start: {0}", error.what());
    }
}

bool Connection::CheckInvalidAuth(const std::exception& error, const SessionPtr& used)
{
    if (!RejectsSession(error)) return false;
    if (!used || used == _session) ClearSession();
    return true;
}

void Connection::ClearSession()
{
    Log::Info("Invalid Auth. Clearing Session");
    _preferences.DeleteKey(SessionTokenKey);
    _session.reset();
    _socket.Close();
}

Task<> Connection::Disconnect()
{
    ++_disconnects;
    ClearSession();
    co_return;
}

void Connection::Dispose()
{
    _unanswered.SaveNow();
    if (!_session) return _socket.Close();
    ClearSession();
    _preferences.Save();
}

// ---- the socket ----

Task<bool> Connection::EnsureSocket()
{
    const int failedBefore = _failedConnects;
    co_await WaitUntil([this] { return !_isConnectingSocket; }, Life());
    if (_failedConnects != failedBefore) co_return _socket.IsConnected();

    RaisedFlag connecting(_isConnectingSocket);
    const bool isConnected = co_await ConnectSocket();
    if (!isConnected) ++_failedConnects;
    co_return isConnected;
}

Task<bool> Connection::ConnectSocket()
{
    constexpr int MaxAttempts = 5;
    for (int attempts = 0, repeats = 0; attempts < MaxAttempts; ++attempts)
    {
        if (!co_await EnsureSession()) co_return false;
        if (_socket.IsConnected()) co_return true;
        const SessionPtr used = _session;
        try
        {
            co_await _socket.Connect(_client.SocketHandshake(*used));
            if (_socket.IsConnected()) co_return true;
        }
        catch (const std::exception& error)
        {
            SocketError.Publish(SocketFailure(error.what()));
            if (used != _session) continue;  // it was replaced, which closed the socket
            const bool isRejected = CheckInvalidAuth(error, used);
            if (!isRejected) WarnOfRefusal(error);
            if (!isRejected || repeats++ == MaxRepeats) co_return false;
            Log::Warning("Reauth2");
        }
    }
    co_return false;
}

// Until somebody mends the server, or a proxy that lets no sockets through, chat and notifications stay silent.
void Connection::WarnOfRefusal(const std::exception& error)
{
    if (WebRequestAdapter::IsTransientException(error) || _refusal == error.what()) return;
    _refusal = error.what();
    Log::Warning("The server refuses the realtime socket: {0}", _refusal);
}

// ---- requests ----

Task<Response> Connection::WithSession(std::function<Task<std::string>(SessionPtr)> request)
{
    for (int repeats = 0;; ++repeats)
    {
        if (!co_await EnsureSession()) co_return Response::OfflineError();
        const SessionPtr used = _session;
        try
        {
            co_return Response::Success(co_await request(used));
        }
        catch (const ResponseException& error)
        {
            if (!CheckInvalidAuth(error, used) || repeats == MaxRepeats) throw;
        }
    }
}

Task<Response> Connection::Call(std::string id, std::optional<std::string> payload, RpcOptions options)
{
    if (options.Mode == CallMode::AtOnce)
        return CallOnce(std::move(id), std::move(payload), std::move(options.Stamp), options.Compress);
    return CallInTurn({.Procedure = std::move(id),
        .Payload = std::move(payload),
        .Stamp = std::move(options.Stamp),
        .IsKept = options.Mode == CallMode::WithThePlayer});
}

Task<Response> Connection::CallOnce(
    std::string id, std::optional<std::string> payload, RequestStamp stamp, bool compress)
{
    const Response response = co_await WithSession([&](SessionPtr session) {
        return _client.Rpc(std::move(session), id, {payload}, stamp, _loop.After(CallSeconds));
    });
    if (!response.IsSuccessful()) co_return response;
    co_return Response::Success(std::move(response.RawResponse), compress);
}

// The player is asked once for one silence: after "retry" the network may take a while to return, and the changes
// before this one go first.
Task<Response> Connection::CallInTurn(UnansweredCall call)
{
    constexpr int OutlastedAfterRetry = 2;  // failures
    const UnansweredCallPtr change = Change(std::move(call));
    const Task<Response> answer = change->Answer->Wait();
    Response response = co_await _unanswered.AnswerOrFailure(answer);
    if (!response.IsAnswered() && change->IsKept)
    {
        const auto turn = co_await _insisting.Lock();
        int outlasted = 0;
        response = co_await Insist(
            [&] { return _unanswered.AnswerOrFailure(answer, std::exchange(outlasted, OutlastedAfterRetry)); });
    }
    else if (!response.IsAnswered()) _unanswered.Drop(change);
    response.ThrowUnlessOffline();
    co_return response;
}

// The request id makes a repeated call count once, also when only its answer was lost.
UnansweredCallPtr Connection::Change(UnansweredCall change)
{
    if (change.IsKept && change.Stamp.Id.empty()) change.Stamp = {NewGuid(), _onlineTime.UtcNowOffset()};
    change.IsKept = change.IsKept && Insist;
    return _unanswered.Add(std::move(change));
}

Task<Response> Connection::SetTimezone()
{
    return Caught(WithSession([this](SessionPtr session) {
        return WithoutText(_client.UpdateAccount(std::move(session), {std::to_string(_clock.BaseOffset().count())}));
    }));
}
