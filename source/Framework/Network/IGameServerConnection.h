#pragma once
#include "Framework/Network/CallRepeater.h"
#include "Framework/Network/IConnection.h"
#include "Framework/Network/PlayerSession.h"
#include "Framework/Network/RequestStamp.h"
#include "Framework/Utility/Serialization.h"

class GameServerClient;
class RealtimeSocket;

struct RpcOptions
{
    bool Compress = false;       // payload and answer travel as compressed text
    RequestStamp Stamp{};        // of a queued request, or of a change that was kept
    CallRepeater Repeater{};     // of a change that the game counts on
    bool ChangesWallet = false;  // such calls go one after the other: a price may be paid with what has just come
    bool KeepsTurn = false;      // of those: when it is lost, it is repeated at once, before the next one
};

template <class T>
concept RpcPayload = !std::same_as<T, RpcOptions> && !std::same_as<T, bool>;

// The connection as the service clients see it.
class IGameServerConnection : public IConnection
{
public:
    virtual GameServerClient& Client() = 0;
    virtual RealtimeSocket& Socket() = 0;
    virtual SessionPtr Session() const = 0;  // none when the player is not signed in

    // Calls a procedure of the server:
    //
    //     Rpc("server_ping")                        Task<Response>
    //     Rpc("teams_join", id)                     a text goes as it is, anything else as JSON
    //     Rpc<TeamData>("teams_get_data", id)       Task<ResponseOf<TeamData>>
    //     Rpc("generic_sink", items, {.Stamp = stamp})
    //
    // It answers "offline" when no session can be made, and throws a ResponseException for an error, a fault or five
    // seconds of silence. A session that the server rejects is replaced and the call repeated.
    template <class Result = void> auto Rpc(std::string id, RpcOptions options = {})
    {
        return Typed<Result>(Call(std::move(id), std::nullopt, std::move(options)));
    }
    template <class Result = void, RpcPayload Payload>
    auto Rpc(std::string id, const Payload& payload, RpcOptions options = {})
    {
        std::string text = Serialization::Serialize(payload, options.Compress);
        return Typed<Result>(Call(std::move(id), std::move(text), std::move(options)));
    }

    // Notes a change that must arrive, before it is sent. Send it later with the stamp that this gives. From now on a
    // kill does not lose it: the next start makes it. An offline-first build, whose queues see to that, keeps nothing
    // and gives an empty stamp.
    template <RpcPayload Payload>
    RequestStamp Keep(std::string id, const Payload& payload, CallCondition condition = {})
    {
        return KeepCall(std::move(id), Serialization::Serialize(payload, false), std::move(condition));
    }
    virtual void KeepAnew(const RequestStamp& kept, const std::string& payload) = 0;  // of a call that has yet to leave
    virtual void Drop(const RequestStamp& kept) = 0;                                  // it shall not be made any more

    // For changes that an online build must not lose, since no queue remembers them; none in an offline-first build. In
    // silence when nobody waits for the call: a player without a network goes on with what they do.
    virtual CallRepeater InSilence() = 0;
    virtual CallRepeater AskingThePlayer() = 0;

    // Whether the error says that the session was rejected; it is then cleared. Name the session that the failed
    // request used, and one that has replaced it since is kept.
    virtual bool CheckInvalidAuth(const std::exception& error, const SessionPtr& used = nullptr) = 0;
    static constexpr int MaxRepeats = 2;  // of one request after rejected sessions

protected:
    virtual RequestStamp KeepCall(std::string id, std::optional<std::string> payload, CallCondition condition) = 0;
    virtual Task<Response> Call(std::string id, std::optional<std::string> payload, RpcOptions options) = 0;

private:
    template <class Result> static auto Typed(Task<Response> call)
    {
        if constexpr (std::is_void_v<Result>) return call;
        else return Deserialized<Result>(std::move(call));
    }

    template <class Result> static Task<ResponseOf<Result>> Deserialized(Task<Response> call)
    {
        ResponseOf<Result> response(co_await std::move(call));
        try
        {
            if (!response.RawResponse.empty())
                response.Result = Serialization::Deserialize<Result>(std::string_view(response.RawResponse));
        }
        catch (const std::exception&)
        {
            LogUnreadableResponse(response.RawResponse);
            throw;
        }
        co_return response;
    }
};
