#include "Meta/Tournament/Team/TeamTournamentWidget.h"

#include "Common/Level/LevelResults.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Teams/MyTeam.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Meta/Tournament/Parts/TournamentMarks.h"
#include "Meta/Tournament/Parts/TournamentTimer.h"
#include "Meta/Tournament/Team/TeamSchedule.h"

void TeamTournamentWidget::Created()
{
    TournamentWidget::Created();
    _teamUpdates->Subscribe(Life(), [this](const DoneTeamUpdate&) { SetItemUI(); });
}

bool TeamTournamentWidget::ShowSchedule(TeamSchedule& schedule, int unlockLevel)
{
    const int seenFrom = _levelTournamentDef->UnlockLevel() - 1;
    const bool isOpen = ShowLock({.SeenFrom = seenFrom, .OpensAt = unlockLevel, .Shown = unlockLevel + 1});
    if (!Owner().IsActiveSelf()) return false;

    const TournamentPeriod period = schedule.Period();
    const int64_t now = Marks->Now();
    const bool isRunning = period.IsRunning(now);
    if (isRunning && UserHasTeam() && _levelResults->HasResult && _levelResults->Win) schedule.MarkEntered(now);

    const bool isShown = isRunning || schedule.IsPending();
    Owner().SetActive(isShown);
    if (isOpen && isRunning) CountDown(period.End).Forget();
    else Timer->ShowFinished();
    return isOpen && isShown;
}

Task<> TeamTournamentWidget::CountDown(int64_t end)
{
    co_await Timer->Run(end);
    SetItemUI();
}

bool TeamTournamentWidget::UserHasTeam() const { return _myTeam->HasTeam(); }

bool TeamTournamentWidget::KnowsPlayer() const { return _myTeam->State != OnlineObjectState::Loading; }
