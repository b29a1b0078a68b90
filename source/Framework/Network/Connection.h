#pragma once
#include "Engine/Services/Service.h"
#include "Framework/Network/CallRepeater.h"
#include "Framework/Network/GameServerClient.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Network/KeyStore.h"
#include "Framework/Network/RealtimeSocket.h"
#include "Framework/Network/UnansweredCalls.h"
#include "Framework/Utility/ExclusiveBlock.h"

class Device;
class FrameLoop;
class PlayerPrefsPro;
struct IOnlineTime;

// The one way to the game server. It signs the player in, by a linked account or else by the device, keeps the session
// for the next start, and replaces it when the server rejects it.
class Connection : public Object, public IGameServerConnection, public IDispose
{
public:
    static constexpr const char* SessionTokenKey = "session";
    static constexpr const char* UdidKey = "udid";

    Connection(GameServerClient& client, RealtimeSocket& socket, const IOnlineTime& onlineTime, const Clock& clock,
        Device& device, PlayerPrefsPro& preferences, KeyStore keyStore, FrameLoop& loop);

    bool IsOnline() const override { return HasValidSession(); }
    Task<bool> EnsureSocket() override;
    Task<bool> EnsureSession() override;
    std::string GetUserId() const override { return _session ? _session->UserId : "local"; }
    std::string GetUsername() const override { return _session ? _session->Username : "n/a"; }
    Task<> Disconnect() override;

    GameServerClient& Client() override { return _client; }
    RealtimeSocket& Socket() override { return _socket; }
    SessionPtr Session() const override { return _session; }
    bool CheckInvalidAuth(const std::exception& error, const SessionPtr& used = nullptr) override;

    Task<Response> SetTimezone();      // reports the device's zone
    Topic<SocketFailure> SocketError;  // the realtime socket was lost, or could not be opened
    void Dispose() override;

    // Repeats a call until the server answers it, with the player's help. An online build sets it; the other, whose
    // queues see to that, keeps no changes here.
    CallRepeater Insist;
    UnansweredCallPtr Change(UnansweredCall change) override;
    UnansweredCalls& Unanswered() override { return _unanswered; }
    int CountUnanswered() const { return _unanswered.Count(); }

private:
    Task<Response> Call(std::string id, std::optional<std::string> payload, RpcOptions options) override;
    Task<Response> CallOnce(std::string id, std::optional<std::string> payload, RequestStamp stamp, bool compress);
    Task<Response> CallInTurn(UnansweredCall call);
    Task<Response> WithSession(std::function<Task<std::string>(SessionPtr)> request);

    bool HasValidSession() const;
    bool TryToRestoreSession();
    Task<bool> Authenticate();
    std::string DeviceId();
    void StoreSession();
    void ClearSession();
    Task<bool> ConnectSocket();
    void WarnOfRefusal(const std::exception& error);

    GameServerClient& _client;
    RealtimeSocket& _socket;
    const IOnlineTime& _onlineTime;
    const Clock& _clock;
    Device& _device;
    PlayerPrefsPro& _preferences;
    KeyStore _keyStore;
    FrameLoop& _loop;
    UnansweredCalls _unanswered;

    SessionPtr _session;
    ExclusiveBlock _insisting{false};  // the player is asked about one call at a time
    std::string _refusal;              // of the socket, that the log has told of
    bool _isAuthenticatingSession = false, _isConnectingSocket = false;
    int _failedSignIns = 0, _failedConnects = 0, _disconnects = 0;  // tell a waiting caller what happened meanwhile
};
