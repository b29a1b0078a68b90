#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Services/Topic.h"
#include "Framework/Friends/IFriendAPI.h"
#include "Framework/Network/GameServerClient.h"
#include "Framework/Storage/StorageTopics.h"

class FriendList;
class IGameServerConnection;
class NotificationManager;

// Also enters the requests and acceptances that the server pushes into the friend list.
class FriendAPI : public Object, public IFriendAPI, public IStart
{
public:
    Task<Response> AddFriendById(std::string id) override;
    Task<Response> AddFriendByUsername(std::string username) override;
    Task<Response> DeleteFriend(std::string id) override;
    Task<Response> BlockFriend(std::string id) override;

private:
    using Ids = GameServerClient::Ids;
    using Operation = Task<> (GameServerClient::*)(SessionPtr, Ids, Ids);

    void Start() override;
    Task<Response> Change(Operation operation, Ids ids, Ids usernames = {});
    Task<> OnFriendNotification(ServerNotification notification);
    Task<> EnterFriend(ServerNotification notification);
    Task<> CatchUpAfterPauses();

    Service<IGameServerConnection> _connection;
    Service<Topic<NeedFriendsUpdate>> _needFriendsUpdate;
    Service<Topic<DoneFriendsUpdate>> _doneFriendsUpdate;
    Service<NotificationManager> _notifications;
    Service<FriendList> _friendList;
};
