#pragma once
#include "Engine/Services/Service.h"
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

    Task<Response> SetTimezone();  // reports the device's zone
    void Dispose() override;

    // Repeats a call until the server answers it, with the player's help. An online build sets it.
    CallRepeater Insist;
    // Makes the calls that were under way when the last run was killed. Comes before anything is read from the server,
    // and answers false when one does not get through.
    Task<bool> RepeatUnanswered();
    int CountUnanswered() const { return _unanswered.Count(); }

private:
    CallRepeater InSilence() override;
    CallRepeater AskingThePlayer() override;
    void KeepAnew(const RequestStamp& kept, const std::string& payload) override
    {
        _unanswered.Change(kept.Id, payload);
    }
    void Drop(const RequestStamp& kept) override { _unanswered.Settle(kept.Id, false); }
    RequestStamp KeepCall(std::string id, std::optional<std::string> payload, CallCondition condition) override;
    Task<Response> Call(std::string id, std::optional<std::string> payload, RpcOptions options) override;
    Task<Response> CallOnce(std::string id, std::optional<std::string> payload, RpcOptions options);
    Task<Response> CallUntilAnswered(std::string id, std::optional<std::string> payload, RpcOptions options);
    Task<Response> RepeatInSilence(std::function<Task<Response>()> call);
    Task<Response> RepeatWithThePlayer(std::function<Task<Response>()> call);
    Task<Response> WithSession(std::function<Task<std::string>(SessionPtr)> request);

    bool HasValidSession() const;
    bool TryToRestoreSession();
    Task<bool> Authenticate();
    std::string DeviceId();
    void StoreSession();
    void ClearSession();
    Task<bool> ConnectSocket();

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
    ExclusiveBlock _walletTurn{false};  // of the calls that change the wallet
    ExclusiveBlock _silentLine{false};  // of the calls that are repeated in silence, only the first is tried
    ExclusiveBlock _insisting{false};   // the player is asked about one call at a time
    bool _isAuthenticatingSession = false, _isConnectingSocket = false;
    int _failedSignIns = 0, _failedConnects = 0, _disconnects = 0;  // tell a waiting caller what happened meanwhile
};
