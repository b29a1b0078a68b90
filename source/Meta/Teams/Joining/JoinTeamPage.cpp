#include "Meta/Teams/Joining/JoinTeamPage.h"

#include "Framework/Teams/ITeamsApi.h"
#include "Framework/Teams/TeamsApi.h"

void JoinTeamPage::OnEnabled()
{
    Load([this] { return TeamsApi().GetTeamsToJoin(); });
}
