#include "Meta/Profile/ProfilePage.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/ShellMessages.h"
#include "Common/Text/Language.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Users/MyProfile.h"
#include "Meta/Profile/ProfileView.h"
#include "Meta/Widgets/SocialDialogs.h"

void ProfilePage::Created()
{
    const auto refresh = [this](const auto&) { _isStale = true; };
    _menuOpened->Subscribe(Life(), refresh);
    _userUpdate->Subscribe(Life(), refresh);
    _walletUpdate->Subscribe(Life(), refresh);
    _teamUpdate->Subscribe(Life(), refresh);
    _language->Changed.Subscribe(Life(), refresh);
}

void ProfilePage::Started()
{
    _btnEditProfile->AddListener([this] { _editProfileFac->Create().Forget(); }, Life());
    _btnSettings->AddListener([this] { _settingsFac->Create().Forget(); }, Life());
    OnPress(_view->TeamButton(), [this] { return ShowTeamInfo(); });
}

void ProfilePage::Update()
{
    if (std::exchange(_isStale, false)) Refresh();
}

void ProfilePage::Refresh()
{
    if (const UserProfile* profile = _profile->Profile()) _view->ShowPlayer(*profile);
    if (const TeamData* team = Team()) _view->ShowTeam(team->Name, team->Logo);
    else _view->ShowNoTeam();
    _view->ShowProgress([this](const std::string& id) { return (*_userWallet)[id]; });
}

const TeamData* ProfilePage::Team() const
{
    return _profile->Profile() ? _myTeam->JoinedBy(_profile->Profile()->Id) : nullptr;
}

Task<> ProfilePage::ShowTeamInfo()
{
    if (const TeamData* team = Team()) co_await _socialDialogs->ShowTeam(team->Id);
}

void ProfilePage::Fields(FieldList& f) { f.FIELDS(_view, _btnEditProfile, _btnSettings); }
