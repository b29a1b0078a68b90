#pragma once
#include "Framework/Network/Response.h"

// Passes the user name of an invite link on to whoever adds friends.
class IFriendDeepLink
{
public:
    virtual ~IFriendDeepLink() = default;
    virtual void OnFriendRequestReceived(std::string username) = 0;  // nothing while nobody adds friends

    std::function<Task<Response>(std::string username)> OnFriendRequestAccepted;
};

class FriendDeepLink : public Object, public IFriendDeepLink
{
public:
    void OnFriendRequestReceived(std::string username) override;

private:
    Task<> AddFriend(std::string username);
};
