#pragma once
#include "Engine/Services/Service.h"
#include "Engine/Tasks/Task.h"
#include <optional>
#include <string>

class Device;
class DynamicTexts;
class FriendList;
class FriendManager;
class LoadingPanel;
class Toast;
struct SceneRoots;

// Turns the invite link of another player into a friend request. A service.
class DeepLinkController : public Object
{
public:
    static std::string InviteLink(const std::string& site, const std::string& username);
    static std::optional<std::string> InviterIn(std::string_view link);  // none: it is no invitation

    DeepLinkController();

private:
    Task<> OnDeepLinkActivated(std::string link);
    Task<bool> IsFriend(std::string username);

    Service<Device> _device;
    Service<FriendManager> _friendManager;
    Service<FriendList> _friendList;
    Service<Toast> _toast;
    Service<DynamicTexts> _dynamicTexts;
    Service<SceneRoots> _scenes;
    Service<LoadingPanel> _loading;
};
