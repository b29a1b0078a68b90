#include "Meta/Friends/Adding/DeepLinkController.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Scenes/SceneRoots.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"
#include "Engine/Base/Utf8.h"
#include "Engine/Tasks/Waits.h"
#include "Engine/Web/Device.h"
#include "Framework/Friends/FriendList.h"
#include "Meta/Friends/FriendManager.h"

static constexpr std::string_view InviteQuery = "addfriend=";

// A link may hold a name that no toast can.
static std::string ShortenedForToast(const std::string& name)
{
    constexpr size_t MostShown = 24;  // characters
    const std::u32string characters = FromUtf8(name);
    return characters.size() <= MostShown ? name : ToUtf8(characters.substr(0, MostShown - 1) + U"…");
}

std::string DeepLinkController::InviteLink(const std::string& site, const std::string& username)
{
    return site + "/play?" + std::string(InviteQuery) + username;
}

std::optional<std::string> DeepLinkController::InviterIn(std::string_view link)
{
    constexpr size_t LongestName = 128;  // bytes
    const size_t mark = link.find('?');
    if (mark == std::string_view::npos) return {};
    std::string_view query = link.substr(mark + 1);
    query = query.substr(0, query.find('?'));
    if (!query.starts_with(InviteQuery)) return {};
    const std::string_view name = query.substr(InviteQuery.size());
    if (name.empty() || name.size() > LongestName) return {};
    return std::string(name);
}

DeepLinkController::DeepLinkController()
{
    _device->Links.Subscribe(Life(), [this](const LinkOpened& link) { OnDeepLinkActivated(link.Address).Forget(); });
}

Task<> DeepLinkController::OnDeepLinkActivated(std::string link)
{
    const std::optional<std::string> inviter = InviterIn(link);
    if (!inviter) co_return;
    // A link that starts the game arrives before the player has been read.
    co_await WaitWhile([this] { return !(_scenes->Menu || _scenes->Game) || _loading->IsActive(); }, Life());
    const Response response = co_await Caught(_friendManager->AddFriendByUsername(*inviter));
    const char* key = co_await IsFriend(*inviter) ? "DeepLinkFriends"
                      : response.IsSuccessful()   ? "DeepLinkFriendRequest"
                                                  : "DeepLinkFriendRequestFailed";
    _toast->Show(FillIn(_dynamicTexts->GetText(key, "#"), ShortenedForToast(*inviter)));
}

// The server does not say whether it has accepted a request of theirs, but the list that is read after its answer does.
Task<bool> DeepLinkController::IsFriend(std::string username)
{
    co_await _friendList->WaitToBeReady(Life());
    const Friend* known = _friendList->FindFriendByUsername(username);
    co_return known && known->State == FriendStateType::Friends;
}
