#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Framework/Users/UserHeader.h"

class FriendList;
class IFriendAPI;
class MyProfile;
class MyTeam;
class NetworkCaller;
class ProfileView;
class SocialDialogs;
class TeamData;
class UserWallet;

// The profile of a player whom the opener has fetched, with what can be done about their friendship.
class ProfileDialog : public AnimatedUIAsync<ProfileDialog>
{
public:
    using Params = UserProfile;

    void Started() override;
    void Fields(FieldList& f) override;

private:
    enum class Offer : uint8_t { None, Add, Requested, Remove };

    bool IsOwn() const;
    TeamData Team() const;  // without an id when there is none
    Offer FirstOffer() const;
    void Show(Offer offer);
    Task<> ShowTeamInfo();
    Task<> AddFriend();
    Task<> RemoveFriend();
    std::string Metadata(std::string_view key) const;  // empty when there is no such text

    Ref<ProfileView> _view;
    Ref<Button> _btnAddFriend, _btnRemoveFriend;
    Ref<SceneObject> _requested, _friendPanel;
    UserProfile _profile = Given();

    Service<NetworkCaller> _networkCaller;
    Service<SocialDialogs> _socialDialogs;
    Service<FriendList> _friendList;
    Service<IFriendAPI> _friendApi;
    Service<MyProfile> _myProfile;
    Service<MyTeam> _myTeam;
    Service<UserWallet> _userWallet;
};
