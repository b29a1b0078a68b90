#pragma once
#include "Meta/Account/Settings/SettingsPage.h"
#include "Meta/Profile/Editor/EditProfileDialog.h"

class MyTeam;
class ProfileView;
class SocialDialogs;
class TeamData;
struct DoneTeamUpdate;
struct DoneUserUpdate;
struct MenuOpened;

// The menu's page of the player. It shows what the device holds, and follows every change of that.
class ProfilePage : public Component
{
public:
    void Created() override;
    void Started() override;
    void Update() override;
    void Fields(FieldList& f) override;

private:
    void Refresh();
    const TeamData* Team() const;
    Task<> ShowTeamInfo();

    Ref<ProfileView> _view;
    Ref<Button> _btnEditProfile, _btnSettings;
    Service<UserWallet> _userWallet;
    Service<MyProfile> _profile;
    Service<MyTeam> _myTeam;
    Service<SocialDialogs> _socialDialogs;
    Service<EditProfileDialog::Factory> _editProfileFac;
    Service<SettingsPage::Factory> _settingsFac;
    Service<Language> _language;
    Service<Topic<MenuOpened>> _menuOpened;
    Service<Topic<DoneUserUpdate>> _userUpdate;
    Service<Topic<DoneWalletUpdate>> _walletUpdate;
    Service<Topic<DoneTeamUpdate>> _teamUpdate;
    bool _isStale = true;  // one change is often told by several topics
};
