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
struct AccountAddresses;
struct DoneFriendsUpdate;
struct DoneUserUpdate;

// Finds a player by their user name, shows the player's own, and shares a link that invites.
class AddFriendsDialog : public AnimatedUIAsync<AddFriendsDialog>
{
public:
    void Init(Toast& toast, DynamicTexts& dynamicTexts, MyProfile& myProfile, IUsersApi& usersApi,
        NetworkCaller& networkCaller, FriendList& friendList, ShareSheet::Factory& shareSheet,
        AccountAddresses& addresses, IStorageSync& sync, Topic<DoneUserUpdate>& userUpdate,
        Topic<DoneFriendsUpdate>& friendsUpdate);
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
    std::optional<UserProfile> _found;

    Toast* _toast = nullptr;
    DynamicTexts* _dynamicTexts = nullptr;
    MyProfile* _myProfile = nullptr;
    IUsersApi* _usersApi = nullptr;
    NetworkCaller* _networkCaller = nullptr;
    FriendList* _friendList = nullptr;
    ShareSheet::Factory* _shareSheet = nullptr;
    AccountAddresses* _addresses = nullptr;
    IStorageSync* _sync = nullptr;
};
