#include "Framework/Friends/FriendAPI.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Friends/FriendList.h"
#include "Framework/Network/IGameServerConnection.h"
#include "Framework/Network/RealtimeSocket.h"
#include "Framework/Notification/NotificationManager.h"

void FriendAPI::Start()
{
    auto handler = [this](const ServerNotification& notification) { OnFriendNotification(notification).Forget(); };
    _notifications->Subscribe(ServerNotificationCode::FriendRequestAccepted, handler, false).Forget();
    _notifications->Subscribe(ServerNotificationCode::FriendRequestReceived, handler, false).Forget();
    CatchUpAfterPauses().Forget();
}

// What the server tells while the socket is closed is not told again.
Task<> FriendAPI::CatchUpAfterPauses()
{
    const RealtimeSocket& socket = _connection->Socket();
    for (bool hasMissedNews = false;; hasMissedNews = true)
    {
        co_await WaitUntil([&] { return socket.IsConnected(); }, Life());
        if (hasMissedNews || _friendList->State == OnlineObjectState::Failed) _needFriendsUpdate->Publish();
        co_await WaitWhile([&] { return socket.IsConnected(); }, Life());
    }
}

Task<Response> FriendAPI::AddFriendById(std::string id) { return Change(&GameServerClient::AddFriends, {id}); }

Task<Response> FriendAPI::AddFriendByUsername(std::string username)
{
    return Change(&GameServerClient::AddFriends, {}, {username});
}

Task<Response> FriendAPI::DeleteFriend(std::string id) { return Change(&GameServerClient::DeleteFriends, {id}); }

Task<Response> FriendAPI::BlockFriend(std::string id) { return Change(&GameServerClient::BlockFriends, {id}); }

Task<Response> FriendAPI::Change(Operation operation, Ids ids, Ids usernames)
{
    if (!co_await _connection->EnsureSession()) co_return Response::OfflineError();
    const Response response =
        co_await Caught((_connection->Client().*operation)(_connection->Session(), ids, usernames));
    if (response.IsSuccessful()) _needFriendsUpdate->Publish();
    co_return response;
}

Task<> FriendAPI::OnFriendNotification(ServerNotification notification)
{
    const Response response = co_await Caught(EnterFriend(std::move(notification)));
    if (!response.IsSuccessful()) Log::Warning("A friend's notification is left undone: {0}", response.ErrorMessage());
}

Task<> FriendAPI::EnterFriend(ServerNotification notification)
{
    auto sender = co_await _connection->Rpc<Friend>("friends_get_one", notification.SenderId);
    sender.ThrowIfFaulty();
    _friendList->AddFriendLocal(std::move(sender.Result));
    co_await _notifications->Delete({notification.Id});
    _doneFriendsUpdate->Publish({.LocalChange = true});
}
