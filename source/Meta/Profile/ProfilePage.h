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
    void Init(UserWallet& userWallet, MyProfile& profile, MyTeam& myTeam, SocialDialogs& socialDialogs,
        EditProfileDialog::Factory& editProfileFac, SettingsPage::Factory& settingsFac, Language& language,
        Topic<MenuOpened>& menuOpened, Topic<DoneUserUpdate>& userUpdate, Topic<DoneWalletUpdate>& walletUpdate,
        Topic<DoneTeamUpdate>& teamUpdate);
    void Started() override;
    void Update() override;
    void Fields(FieldList& f) override;

private:
    void Refresh();
    const TeamData* Team() const;
    Task<> ShowTeamInfo();

    bool _isStale = true;  // one change is often told by several topics
    Ref<ProfileView> _view;
    Ref<Button> _btnEditProfile, _btnSettings;
    UserWallet* _userWallet = nullptr;
    MyProfile* _profile = nullptr;
    MyTeam* _myTeam = nullptr;
    SocialDialogs* _socialDialogs = nullptr;
    EditProfileDialog::Factory* _editProfileFac = nullptr;
    SettingsPage::Factory* _settingsFac = nullptr;
};
