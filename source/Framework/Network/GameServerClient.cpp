#include "Framework/Network/GameServerClient.h"

namespace
{
constexpr double RequestSeconds = 10, HandshakeSeconds = 30;

// What is not the server's answer, such as the page of a hotel's network, counts as trouble on the way.
template <class Record> Task<Record> ReadAnswer(Task<std::string> answer)
{
    const std::string text = co_await std::move(answer);
    try
    {
        co_return FromJson<Record>(std::string_view(text));
    }
    catch (const BadData& error)
    {
        throw ResponseException(std::string("the answer cannot be read: ") + error.what());
    }
}

void Authorize(WebRequest& request, const PlayerSession& session)
{
    request.SetHeader(Protocol::AuthorizationHeader, std::string(Protocol::BearerPrefix) + session.AuthToken);
}
}  // namespace

GameServerClient::GameServerClient(const NetworkSettings& settings, WebRequestAdapter& adapter)
    : _key(settings.Key), _adapter(adapter)
{
    _server.Scheme = "http";
    _server.Host = settings.Address;
    _server.Port = settings.Port;
}

WebRequest GameServerClient::Request(
    std::string method, std::vector<std::string> path, const std::vector<Argument>& query, std::string body) const
{
    WebAddress address = _server;
    address.Segments = std::move(path);
    for (const Argument& argument : query) address.Add(argument.Name, argument.Values);
    std::erase_if(address.Query, [](const WebAddress::Argument& argument) { return argument.Value.empty(); });
    return {{}, std::move(method), address.ToString(), std::move(body), RequestSeconds};
}

Task<std::string> GameServerClient::Send(SessionPtr session, WebRequest request, CancelToken token)
{
    if (!session)
        throw ResponseException(Protocol::UnauthorizedStatus, "no session", Protocol::UnauthenticatedCode, nullptr);
    Authorize(request, *session);
    co_return co_await _adapter.SendAsync(std::move(request), token);
}

Task<SessionPtr> GameServerClient::Authenticate(std::string way, SignInRequest signIn, CancelToken token)
{
    WebRequest request = Request("POST", {"session", way}, {}, ToJson(signIn));
    request.SetHeader(Protocol::ServerKeyHeader, _key);
    SignInAnswer answer = co_await ReadAnswer<SignInAnswer>(_adapter.SendAsync(std::move(request), token));
    co_return PlayerSession::Restore(std::move(answer.Token));
}

Task<SessionPtr> GameServerClient::AuthenticateDevice(std::string id, CancelToken token)
{
    return Authenticate("device", {std::move(id), true, {}}, token);
}

Task<SessionPtr> GameServerClient::AuthenticateCustom(std::string id, CancelToken token)
{
    return Authenticate("custom", {std::move(id), false, {}}, token);
}

Task<std::string> GameServerClient::Rpc(
    SessionPtr session, std::string id, RpcBody body, RequestStamp stamp, CancelToken token)
{
    WebRequest request = Request("POST", {"call", id}, {}, ToJson(body));
    if (!stamp.Id.empty()) request.SetHeader(Protocol::RequestIdHeader, stamp.Id);
    if (stamp.MadeAt) request.SetHeader(Protocol::RequestTimeHeader, std::to_string(stamp.MadeAt));
    RpcBody answer = co_await ReadAnswer<RpcBody>(Send(session, std::move(request), token));
    co_return std::move(answer.Payload).value_or("");
}

Task<> GameServerClient::UpdateAccount(SessionPtr session, AccountUpdate update)
{
    return Send(session, Request("PUT", {"account"}, {}, ToJson(update)));
}

Task<> GameServerClient::LinkSocial(SessionPtr session, std::string socialToken, bool importFriends)
{
    const SocialRequest link{.Token = std::move(socialToken), .ImportFriends = importFriends};
    return Send(session, Request("POST", {"account", "social"}, {}, ToJson(link)));
}

Task<> GameServerClient::ImportSocialFriends(SessionPtr session, std::string socialToken, bool reset)
{
    const SocialRequest friends{.Token = std::move(socialToken), .Reset = reset};
    return Send(session, Request("POST", {"friends", "import"}, {}, ToJson(friends)));
}

Task<NotificationList> GameServerClient::ListNotifications(SessionPtr session, int limit, std::string cacheableCursor)
{
    const std::vector<Argument> query{{"limit", {std::to_string(limit)}}, {"cursor", {cacheableCursor}}};
    return ReadAnswer<NotificationList>(Send(session, Request("GET", {"notifications"}, query)));
}

Task<> GameServerClient::DeleteNotifications(SessionPtr session, Ids ids)
{
    return Send(session, Request("DELETE", {"notifications"}, {{"ids", ids}}));
}

Task<> GameServerClient::AddFriends(SessionPtr session, Ids ids, Ids usernames)
{
    return Send(session, Request("POST", {"friends"}, {{"ids", ids}, {"names", usernames}}));
}

Task<> GameServerClient::DeleteFriends(SessionPtr session, Ids ids, Ids usernames)
{
    return Send(session, Request("DELETE", {"friends"}, {{"ids", ids}, {"names", usernames}}));
}

Task<> GameServerClient::BlockFriends(SessionPtr session, Ids ids, Ids usernames)
{
    return Send(session, Request("POST", {"friends", "block"}, {{"ids", ids}, {"names", usernames}}));
}

Task<GroupList> GameServerClient::ListGroups(SessionPtr session, int limit)
{
    return ReadAnswer<GroupList>(Send(session, Request("GET", {"groups"}, {{"limit", {std::to_string(limit)}}})));
}

Task<> GameServerClient::DeleteGroup(SessionPtr session, std::string groupId)
{
    return Send(session, Request("DELETE", {"groups", groupId}));
}

Task<> GameServerClient::LeaveGroup(SessionPtr session, std::string groupId)
{
    return Send(session, Request("POST", {"groups", groupId, "leave"}));
}

Task<> GameServerClient::ChangeGroupUser(
    SessionPtr session, std::string groupId, std::string change, std::string user, int role)
{
    const std::vector<Argument> query{{"users", {user}}, {"role", {std::to_string(role)}}};
    return Send(session, Request("POST", {"groups", groupId, change}, query));
}

Task<ChannelMessageList> GameServerClient::ListChannelMessages(
    SessionPtr session, ChatChannel channel, int limit, bool forward, std::string cursor)
{
    const std::vector<Argument> query{
        {"limit", {std::to_string(limit)}}, {"forward", {forward ? "true" : "false"}}, {"cursor", {cursor}}};
    return ReadAnswer<ChannelMessageList>(Send(session, Request("GET", {"channels", channel.Id, "messages"}, query)));
}

WebRequest GameServerClient::SocketHandshake(const PlayerSession& session) const
{
    WebAddress address = _server;
    address.Scheme = "ws";
    address.Segments = {"socket"};
    address.Query = {{"status", "false"}, {"lang", "en"}};  // status: whether the player appears online
    WebRequest request{{}, "GET", address.ToString(), {}, HandshakeSeconds};
    Authorize(request, session);
    return request;
}
