#include "Meta/Teams/Joining/ChangeTeamDialog.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/MenuMessages.h"
#include "Common/Network/ConnectionType.h"
#include "Common/Network/NetworkCaller.h"
#include "Common/ShellMessages.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Framework/Teams/ITeamManager.h"
#include "Framework/Teams/ITeamsApi.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Teams/TeamData.h"
#include "Meta/Teams/PlayerText.h"
#include "Meta/Teams/TeamMembership.h"
#include "Meta/Widgets/Avatars/EmblemView.h"
#include "Meta/Widgets/Avatars/TeamLogoSprites.h"

void ChangeTeamDialog::Created()
{
    AnimatedDialog::Created();
    OnPress(*_btnYes, [this] { return Btn_Yes_Click(); });
    // Once removed, the player has no team left to change from.
    _teamManager->UserKicked.Subscribe(Life(), [this](const ITeamManager::Notice&) { CloseAnimated(); });
}

void ChangeTeamDialog::SetTeamData(const TeamData& newTeam)
{
    _newTeamId = newTeam.Id;
    _txtNewTeamName->SetText(PlayerText::Name(newTeam.Name));
    _imgNewTeamLogo->Show((*_teamLogos)[newTeam.Logo]);
    if (!_myTeam->Team) return;
    _txtCurrentTeamName->SetText(PlayerText::Name(_myTeam->Team->Name));
    _imgCurrentTeamLogo->Show((*_teamLogos)[_myTeam->Team->Logo]);
}

Task<> ChangeTeamDialog::Btn_Yes_Click()
{
    const Response changed = co_await _networkCaller->Invoke(
        [this] { return _teamsApi->ChangeTeam(_newTeamId); }, ConnectionType::ForceRetryCancel);
    if (!changed.IsSuccessful()) co_return;

    if (_membership->IsMember())
        _teamManager->SendUserJoinMessage(_membership->UserId(), _membership->DisplayName()).Forget();
    _needLeaderboardUpdate->Publish();
    if (Exists()) co_await CloseAnimatedAsync();
    _switchTab->Publish({TeamTabIndex});
}

void ChangeTeamDialog::Fields(FieldList& f)
{
    f.FIELDS(_imgCurrentTeamLogo, _imgNewTeamLogo, _txtCurrentTeamName, _txtNewTeamName, _btnYes);
}
