#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Users/UserHeader.h"

class BaseBoard;
class DynamicTexts;
class FriendList;
class LoadPanel;
class MyProfile;
class MyTeam;
class PlayerPrefsPro;
class SuggestFriendItem;
class Toast;

// The page of requests: those received, teammates who could be friends, and those sent.
class ManageFriendsHandler : public Component
{
public:
    void ShowManageFriendsTab();

    void Created() override;
    void OnEnabled() override { ShowManageFriendsTab(); }
    void LateUpdate() override;
    void Fields(FieldList& f) override;

private:
    static constexpr size_t MostSuggestions = 5;

    Task<bool> Fill(CancelToken load);
    void ShowRequests();
    void ShowSuggestFriends();
    std::vector<UserHeader> SuggestedTeammates() const;
    void Dismiss(SuggestFriendItem& row, const std::string& userId);
    void Tell(std::string_view key);

    Ref<LoadPanel> _loadPanel;
    Ref<SceneObject> _sections, _pendingFriendHeader, _sentRequestHeader;
    Ref<BaseBoard> _pendingFriends, _suggestFriends, _sentRequests;

    Service<FriendList> _friendList;
    Service<MyTeam> _myTeam;
    Service<MyProfile> _profile;
    Service<PlayerPrefsPro> _preferences;
    Service<Toast> _toast;
    Service<DynamicTexts> _dynamicTexts;
};
