#include "Meta/Tournament/TeamChest/TeamChestSchedule.h"

#include "Framework/Teams/MyTeam.h"
#include "Framework/Tournament/TournamentTimes.h"
#include "Meta/Tournament/Parts/TournamentMarks.h"

TournamentPeriod TeamChestSchedule::Period() const
{
    const int64_t end = _marks->ProfileTime(ProfileMark::ChestEnd).value_or(_calendar->GetEndTs(_marks->Now()));
    return {_calendar->CalculateStartTsBasedOnEndTs(end), end};
}

int64_t TeamChestSchedule::FinishedTime() const
{
    return std::max(_marks->DeviceStamp(DeviceMark::ChestFinished).value_or(-1),
        _marks->ProfileStamp(ProfileMark::ChestFinished).value_or(-1));
}

bool TeamChestSchedule::IsPending() const
{
    const TournamentPeriod period = Period();
    return period.End <= _marks->Now() && FinishedTime() < period.Start && _myTeam->HasTeam();
}

int64_t TeamChestSchedule::LastEnd() const { return _calendar->GetCurrentTournamentEndTs(_marks->Now()); }

bool TeamChestSchedule::HasResult() const { return LastEnd() <= _marks->Now() && FinishedTime() <= LastEnd(); }

bool TeamChestSchedule::IsDue() const { return _myTeam->HasTeam() && HasResult(); }

bool TeamChestSchedule::IsOutdated() const { return Period().End < LastEnd(); }

bool TeamChestSchedule::NeedsIntroduction() const
{
    const TournamentPeriod period = Period();
    return _marks->Now() < period.End && _marks->DeviceStamp(DeviceMark::ChestIntroduced).value_or(0) < period.Start &&
           _marks->DeviceStamp(DeviceMark::ChestEntered).value_or(0) < period.Start;
}

void TeamChestSchedule::MarkEntered(int64_t time) { _marks->StampDevice(DeviceMark::ChestEntered, time); }

void TeamChestSchedule::MarkFinished(int64_t end)
{
    _marks->SetProfileTime(ProfileMark::ChestFinished, end + 1);
    _marks->RemoveFromProfile(ProfileMark::ChestEnd);
    _marks->StampDevice(DeviceMark::ChestFinished, end + 1);
    _marks->RemoveFromDevice(DeviceMark::ChestEntered, end);
    _marks->Announce();
    Log::Warning(Format("UpdateUserPub: {0}", _marks->Now()));
}
