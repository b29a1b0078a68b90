#include "Meta/Profile/ProfileView.h"
#include "Common/Level/LevelsData.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"
#include "Common/Text/ShinyScrivo.h"
#include "Common/Toolkit/TimeUtility.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Users/UserHeader.h"
#include "Meta/Profile/InfoPopup.h"
#include "Meta/Profile/ProfileStatistic.h"
#include "Meta/Widgets/Avatars/AvatarPanel.h"
#include "Meta/Widgets/Avatars/TeamLogoSprites.h"

std::string ProfileView::JoinMonth() const
{
    return _joinDate < 1 ? "---" : _timeUtility->GetMonthString(LocalTime(std::chrono::seconds(_joinDate)));
}

void ProfileView::Created()
{
    _btnPlayingSince->AddListener([this] { ShowPlayingSince(); }, Life());
}

void ProfileView::ShowPlayer(const UserHeader& player)
{
    const AvatarData avatar = player.Avatar();
    const std::string& name = player.GetDisplayName();  // empty until the server has been reached
    ShinyScrivoExtension::SetText(*_txtUserName, name.empty() ? _dynamicTexts->GetText("GuestName") : name, avatar);
    _userAvatar->SetPanel(avatar);
    _joinDate = player.JoinDate;
    _txtJoinDate->SetText(JoinMonth());
}

void ProfileView::ShowTeam(const std::string& name, const std::string& logo)
{
    _txtTeamName->SetText(name);
    _imgTeamLogo->Show((*_teamLogoSprites)[logo]);
}

void ProfileView::ShowNoTeam()
{
    _txtTeamName->SetText(_dynamicTexts->GetText("NoTeamTitle"));
    _imgTeamLogo->Show(_teamLogoSprites->GetNoTeamLogo());
}

void ProfileView::ShowProgress(const Amounts& amountOf)
{
    const int64_t level = amountOf(BankId::Level);
    _txtLevel->SetText(std::to_string(level + 1));
    _crownPanel->SetActive(level >= _levelsData->LevelCount());
    _txtCrown->SetText(std::to_string(std::max(amountOf(BankId::Crown), amountOf(BankId::ProfileCrown))));
    for (ProfileStatistic* statistic : Owner().AllInChildren<ProfileStatistic>())
        statistic->Show(amountOf(statistic->Id()));
}

void ProfileView::ShowPlayingSince()
{
    if (_joinDate >= 1) _infoPopup->ShowPopup(FillIn(_dynamicTexts->GetText("PlayingSince", "#"), JoinMonth()));
}

void ProfileView::Fields(FieldList& f)
{
    f.FIELDS(_txtUserName, _userAvatar, _imgTeamLogo, _txtTeamName, _txtJoinDate, _txtLevel, _txtCrown, _crownPanel,
        _btnViewTeam, _btnPlayingSince, _infoPopup);
}
