#pragma once
#include "Engine/Services/Service.h"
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
    bool RefuseToAdd(const std::string& id);  // false when no limit forbids it; else a toast tells which one does

    // Adding accepts the other player's request, when there is one.
    // By id RefuseToAdd comes first, once: when the call is repeated, the server may have done it already.
    Task<Response> AddFriendById(const std::string& id);
    Task<Response> AddFriendByUsername(const std::string& username);
    Task<Response> DeleteFriend(const std::string& id);

private:
    std::optional<Response> RefusalToAdd(const Friend* known);
    Response Refuse(const std::string& key);

    Service<IFriendAPI> _friendApi;
    Service<FriendList> _friendList;
    Service<Toast> _toast;
    Service<DynamicTexts> _dynamicTexts;
};
