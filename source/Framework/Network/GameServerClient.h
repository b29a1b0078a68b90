#pragma once
#include "Engine/Web/WebAddress.h"
#include "Framework/Network/NetworkSettings.h"
#include "Framework/Network/PlayerSession.h"
#include "Framework/Network/Protocol.h"
#include "Framework/Network/RequestStamp.h"
#include "Framework/Network/WebRequestAdapter.h"

// The requests of the game server, one function each. Whatever goes wrong is thrown as a ResponseException; without a
// session it is that of a rejected one.
class GameServerClient : public Object
{
public:
    using Ids = std::vector<std::string>;

    GameServerClient(const NetworkSettings& settings, WebRequestAdapter& adapter);

    Task<SessionPtr> AuthenticateDevice(std::string id, CancelToken token);  // makes an account for a new id
    Task<SessionPtr> AuthenticateCustom(std::string id, CancelToken token);  // never makes one
    Task<std::string> Rpc(SessionPtr session, std::string id, RpcBody body, RequestStamp stamp, CancelToken token);

    Task<> UpdateAccount(SessionPtr session, AccountUpdate update);
    Task<> LinkSocial(SessionPtr session, std::string socialToken, bool importFriends);
    Task<> ImportSocialFriends(SessionPtr session, std::string socialToken, bool reset);

    Task<NotificationList> ListNotifications(SessionPtr session, int limit, std::string cacheableCursor);
    Task<> DeleteNotifications(SessionPtr session, Ids ids);

    Task<> AddFriends(SessionPtr session, Ids ids, Ids usernames = {});
    Task<> DeleteFriends(SessionPtr session, Ids ids, Ids usernames = {});
    Task<> BlockFriends(SessionPtr session, Ids ids, Ids usernames = {});

    Task<GroupList> ListGroups(SessionPtr session, int limit);
    Task<> DeleteGroup(SessionPtr session, std::string groupId);
    Task<> LeaveGroup(SessionPtr session, std::string groupId);
    // The change is "promote", "demote" or "kick", and the role the one that the user is seen in.
    Task<> ChangeGroupUser(SessionPtr session, std::string groupId, std::string change, std::string user, int role);

    Task<ChannelMessageList> ListChannelMessages(
        SessionPtr session, ChatChannel channel, int limit, bool forward, std::string cursor);

    WebRequest SocketHandshake(const PlayerSession& session) const;

private:
    struct Argument
    {
        std::string Name;
        std::vector<std::string> Values;
    };

    WebRequest Request(std::string method, std::vector<std::string> path, const std::vector<Argument>& query = {},
        std::string body = {}) const;
    Task<SessionPtr> Authenticate(std::string way, SignInRequest signIn, CancelToken token);
    Task<std::string> Send(SessionPtr session, WebRequest request, CancelToken token = {});

    WebAddress _server;
    std::string _key;
    WebRequestAdapter& _adapter;
};
