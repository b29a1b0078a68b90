#pragma once
#include "Engine/Tasks/Task.h"
#include <optional>
#include <string>

class Device;
class DynamicTexts;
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

    DeepLinkController(Device& device, FriendManager& friendManager, Toast& toast, DynamicTexts& dynamicTexts,
        SceneRoots& scenes, LoadingPanel& loading);

private:
    Task<> OnDeepLinkActivated(std::string link);

    FriendManager& _friendManager;
    Toast& _toast;
    DynamicTexts& _dynamicTexts;
    SceneRoots& _scenes;
    LoadingPanel& _loading;
};
