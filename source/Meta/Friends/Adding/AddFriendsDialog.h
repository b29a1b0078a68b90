#pragma once
#include "Framework/Users/UserHeader.h"
#include "Meta/Friends/Adding/ShareSheet.h"

class DynamicTexts;
class FriendList;
class InputField;
class IStorageSync;
class IUsersApi;
class MyProfile;
class NetworkCaller;
class SuggestFriendItem;
class Toast;
class Web;
struct AccountAddresses;
struct DoneFriendsUpdate;
struct DoneUserUpdate;

// Finds a player by their user name, shows the player's own, and shares a link that invites.
class AddFriendsDialog : public AnimatedUIAsync<AddFriendsDialog>
{
public:
    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> SearchForUser();
    void ShowFound();
    void ShowFriendship();
    void ClearSearch();
    Task<> InviteFriends();
    void ShowMyUsername();
    std::string MyUsername() const;

    Ref<Scrivo> _txtMyUserId;
    Ref<InputField> _txtSearchInput;
    Ref<Button> _btnSearch, _btnClearSearch, _btnInvite;
    Ref<SuggestFriendItem> _suggestFriendItem;

    Service<Toast> _toast;
    Service<DynamicTexts> _dynamicTexts;
    Service<MyProfile> _myProfile;
    Service<IUsersApi> _usersApi;
    Service<NetworkCaller> _networkCaller;
    Service<FriendList> _friendList;
    Service<ShareSheet::Factory> _shareSheet;
    Service<AccountAddresses> _addresses;
    Service<const Web> _web;
    Service<IStorageSync> _sync;
    Service<Topic<DoneUserUpdate>> _userUpdate;
    Service<Topic<DoneFriendsUpdate>> _friendsUpdate;

    std::optional<UserProfile> _found;
};
