#include "Meta/Tournament/TeamChest/JoinTeamChestDialog.h"

#include "Meta/Tournament/Parts/TournamentMarks.h"
#include "Meta/Tournament/TeamChest/TeamChestSchedule.h"

TournamentPeriod JoinTeamChestDialog::Period() const { return _schedule->Period(); }

Task<> JoinTeamChestDialog::Proceed()
{
    Marks->StampDevice(DeviceMark::ChestIntroduced);
    co_await _teamChestDialog->Create();
}
