#include "Meta/Tournament/TeamBattle/TeamsTournamentController.h"

#include "Common/Menu/MenuState.h"
#include "Framework/Tournament/TournamentDefs.h"

void TeamsTournamentController::SetItemUI()
{
    State->IsTeamsTournamentActive = ShowSchedule(*_schedule, _tournamentDef->UnlockLevel);
}

bool TeamsTournamentController::CanShowDialog() const
{
    return State->IsTeamsTournamentActive && UserHasTeam() && _schedule->IsDue();
}

Task<> TeamsTournamentController::OpenByItself() { return AutoOpen(*Loading, *_tournamentDialog); }

Task<> TeamsTournamentController::OpenByTap()
{
    if (UserHasTeam()) co_await _tournamentDialog->Create();
    else co_await _joinTeamDialog->Create();
}
