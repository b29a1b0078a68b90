#include "Meta/Tournament/TeamChest/InTeamTournamentController.h"

#include "Common/Menu/MenuState.h"
#include "Framework/Tournament/ITournamentApi.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Meta/Tournament/Parts/TournamentMarks.h"
#include "Meta/Tournament/Parts/TournamentPrizes.h"

void InTeamTournamentController::Created()
{
    TeamTournamentWidget::Created();
    LoadData().Forget();
    if (!_schedule->HasResult()) StayClosed();  // the team may be known only a moment later
}

void InTeamTournamentController::OnPlayerReturned()
{
    SetItemUI();
    if (_schedule->IsOutdated()) LoadData().Forget();
}

void InTeamTournamentController::SetItemUI()
{
    State->IsInTeamTournamentActive = ShowSchedule(*_schedule, _tournamentDef->UnlockLevel);
}

Task<> InTeamTournamentController::LoadData()
{
    const auto answer = co_await _tournamentApi->GetInTeamTournament();
    // The server pays for periods that it passes over, whether its answer is of use or not.
    if (UserHasTeam() && !answer.IsFault()) _prizes->FetchGranted();
    if (!Exists() || !answer.IsSuccessful() || answer.Result.EndTs == 0) co_return;
    // Claimed on another device, or over before the player joined the team.
    if (answer.Result.IsFinished() && _schedule->HasResult()) _schedule->MarkFinished(_schedule->LastEnd());
    else if (answer.Result.TeamData && _schedule->Period().End != answer.Result.EndTs)
        Marks->SetProfileTime(ProfileMark::ChestEnd, answer.Result.EndTs);
    SetItemUI();
}

bool InTeamTournamentController::CanShowDialog() const { return State->IsInTeamTournamentActive && _schedule->IsDue(); }

Task<> InTeamTournamentController::OpenByItself() { return AutoOpen(*Loading, *_tournamentDialog); }

Task<> InTeamTournamentController::OpenByTap()
{
    if (!UserHasTeam()) co_await _joinTeamDialog->Create();
    else if (_schedule->NeedsIntroduction()) co_await _introductionDialog->Create();
    else co_await _tournamentDialog->Create();
}
