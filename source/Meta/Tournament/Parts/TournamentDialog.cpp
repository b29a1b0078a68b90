#include "Meta/Tournament/Parts/TournamentDialog.h"

#include "Engine/Interface/Group.h"
#include "Meta/Tournament/Parts/TournamentMarks.h"
#include "Meta/Tournament/Parts/TournamentTimer.h"

Task<bool> TournamentDialog::RunUntilOver(TournamentPeriod period)
{
    SetActiveClose(true);
    const bool hasBegun = period.Start <= Marks->Now(), isRunning = hasBegun && Marks->Now() < period.End;
    if (hasBegun) co_await _timer->Run(period.End);
    else _timer->ShowFinished();
    if (!isRunning) _timer->AnnounceResults();
    co_return isRunning;
}

void TournamentDialog::ShowResult(int rank, bool hasPrize)
{
    _claimPanel->ShowResult(rank, hasPrize);
    SetActiveClose(false);
}

void TournamentDialog::SetActiveClose(bool active) { CloseButton()->Owner().SetActive(active); }

Task<> TournamentDialog::HideDialog()
{
    co_await PlayClosing(Life());
    auto& group = Owner().Get<Group>();
    group.Interactable = group.BlocksPointer = false;
}

void TournamentDialog::Fields(FieldList& f)
{
    AnimatedDialog::Fields(f);
    f.FIELDS(_timer, _claimPanel);
}
