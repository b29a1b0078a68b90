#pragma once
#include "Framework/Network/Response.h"

// Changes the player's friends on the server. FriendList follows a moment after a success, with DoneFriendsUpdate.
class IFriendAPI
{
public:
    virtual ~IFriendAPI() = default;

    // Adding sends a request, or accepts the one that the other player has sent.
    virtual Task<Response> AddFriendById(std::string id) = 0;
    virtual Task<Response> AddFriendByUsername(std::string username) = 0;
    virtual Task<Response> DeleteFriend(std::string id) = 0;  // a request too
    virtual Task<Response> BlockFriend(std::string id) = 0;
};
