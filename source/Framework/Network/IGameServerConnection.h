#pragma once
#include "Framework/Network/IConnection.h"
#include "Framework/Network/PlayerSession.h"
#include "Framework/Network/UnansweredCalls.h"
#include "Framework/Utility/Serialization.h"

class GameServerClient;
class RealtimeSocket;

enum class CallMode {
    AtOnce,        // beside the others
    InTurn,        // once those changes are answered that were asked for before: they may bring what it takes
    WithThePlayer  // the same, and the game cannot go on without it: the player hears of a failure, and tries again
};

struct RpcOptions
{
    bool Compress = false;  // payload and answer travel as compressed text; only at once
    RequestStamp Stamp{};   // of a queued request
    CallMode Mode = CallMode::AtOnce;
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

    // The answer to a call that was made in another way.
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

    // Makes a change that must not be lost, in its turn. An online build repeats it in silence until the server
    // answers: a player without a network goes on with what they do.
    virtual UnansweredCallPtr Change(UnansweredCall change) = 0;
    virtual UnansweredCalls& Unanswered() = 0;

    // Whether the error says that the session was rejected; it is then cleared. Name the session that the failed
    // request used, and one that has replaced it since is kept.
    virtual bool CheckInvalidAuth(const std::exception& error, const SessionPtr& used = nullptr) = 0;
    static constexpr int MaxRepeats = 2;  // of one request after rejected sessions

protected:
    virtual Task<Response> Call(std::string id, std::optional<std::string> payload, RpcOptions options) = 0;

private:
    template <class Result> static auto Typed(Task<Response> call)
    {
        if constexpr (std::is_void_v<Result>) return call;
        else return Deserialized<Result>(std::move(call));
    }
};
