#include "Framework/Friends/FriendDeepLink.h"
#include "Engine/Base/Log.h"

void FriendDeepLink::OnFriendRequestReceived(std::string username)
{
    if (OnFriendRequestAccepted) AddFriend(std::move(username)).Forget();
}

Task<> FriendDeepLink::AddFriend(std::string username)
{
    const Response response = co_await OnFriendRequestAccepted(username);
    if (response.IsSuccessful()) Log::Info("User with username: {0} Successfully added to your friends", username);
    else Log::Info("Error adding friend: {0}", response.ErrorMessage());
}
