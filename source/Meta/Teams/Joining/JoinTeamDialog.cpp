#include "Meta/Teams/Joining/JoinTeamDialog.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/ShellMessages.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"

void JoinTeamDialog::Created()
{
    AnimatedDialog::Created();
    OnPress(*_btnTeam, [this] { return BtnTeamClicked(); });
}

Task<> JoinTeamDialog::BtnTeamClicked()
{
    co_await CloseAnimatedAsync();
    _switchTab->Publish({TeamTabIndex});
}

void JoinTeamDialog::Fields(FieldList& f) { f.FIELDS(_btnTeam); }
