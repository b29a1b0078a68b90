#pragma once
#include "Framework/Tournament/ILeaderboardApi.h"
#include "Meta/Leaderboard/LeaderboardHandler.h"

class AccountLink;
class Button;
class FriendList;
class MyProfile;
class Rectangle;

// The player among their friends, by level. Who has not signed in with the social network is offered to above them.
class FriendsLeaderboard : public LeaderboardHandler
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<bool> LoadLeaderboardRecords(CancelToken load) override;
    void SetItem(SceneObject& row, int index) override;
    std::vector<std::string> FriendIds() const;
    Task<> LoginFacebook();
    void ShowLoginPanel(bool isOffered);

    Ref<Rectangle> _loginPanel;  // the ranking makes room for it
    Ref<Button> _btnLogin;
    float _fullTop = 0;  // where the ranking ends without it
    Service<AccountLink> _accountLink;
    Service<MyProfile> _profile;
    Service<FriendList> _friendList;
    std::vector<LeaderboardRecord> _leaderboardRecords;
};
