#pragma once
#include "Framework/Network/Response.h"
#include <optional>

class DynamicTexts;
class FriendList;
class IFriendAPI;
class Toast;
struct Friend;

// Sends, accepts, rejects and cancels friend requests. What the limits forbid it refuses itself, with a toast. A
// service.
class FriendManager
{
public:
    FriendManager(IFriendAPI& friendApi, FriendList& friendList, Toast& toast, DynamicTexts& dynamicTexts)
        : _friendApi(friendApi), _friendList(friendList), _toast(toast), _dynamicTexts(dynamicTexts)
    {}

    bool MayAdd(const std::string& id);  // a toast tells which limit forbids it

    // Adding accepts the other player's request, when there is one.
    // By id MayAdd comes first, once: when the call is repeated, the server may have done it already.
    Task<Response> AddFriendById(const std::string& id);
    Task<Response> AddFriendByUsername(const std::string& username);
    Task<Response> DeleteFriend(const std::string& id);

private:
    std::optional<Response> RefusalToAdd(const Friend* known);
    Response Refuse(const std::string& key);

    IFriendAPI& _friendApi;
    FriendList& _friendList;
    Toast& _toast;
    DynamicTexts& _dynamicTexts;
};
