#include "Meta/Tournament/Level/LevelTournamentController.h"

#include "Common/Menu/MenuState.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Framework/Tournament/TournamentTimes.h"
#include "Meta/Daily/DailyRewardManager.h"
#include "Meta/Tournament/Parts/TournamentMarks.h"
#include "Meta/Tournament/Parts/TournamentTimer.h"

void LevelTournamentController::SetItemUI()
{
    const int shownLevel = _tournamentDef->UnlockLevel();  // the team tournaments count won levels instead
    State->IsLevelTournamentActive =
        ShowLock({.SeenFrom = DailyRewardManager::UnlockLevel, .OpensAt = shownLevel - 1, .Shown = shownLevel});
    if (State->IsLevelTournamentActive) ShowTimer().Forget();
    if (!CanShowDialog()) StayClosed();
}

Task<> LevelTournamentController::ShowTimer()
{
    // For a player who has not joined, nothing finishes: one period follows the other.
    while (!Marks->ProfileTime(ProfileMark::LevelEnd)) co_await Timer->Run(_tournamentTime->GetEndTs(Marks->Now()));

    const int64_t end = *Marks->ProfileTime(ProfileMark::LevelEnd);
    if (end < Marks->Now()) Timer->ShowFinished();
    else co_await Timer->Run(end);
}

bool LevelTournamentController::CanShowDialog() const
{
    const std::optional<int64_t> end = Marks->ProfileTime(ProfileMark::LevelEnd);
    return end && *end <= Marks->Now();
}

Task<> LevelTournamentController::OpenByItself() { return AutoOpen(*Loading, *_levelTournamentFactory); }

Task<> LevelTournamentController::OpenByTap()
{
    if (Marks->ProfileHas(ProfileMark::LevelId)) co_await _levelTournamentFactory->Create();
    else co_await _joinFactory->Create();
}

Task<bool> LevelTournamentController::AutoOpenRewardDialog()
{
    if (!Marks->DeviceHas(DeviceMark::LevelJoined)) co_return false;
    co_await AutoOpen(*Loading, *_rewardFactory);
    co_return true;
}
