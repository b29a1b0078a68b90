#include "Meta/Tournament/TeamChest/TeamChestSchedule.h"

#include "Framework/Teams/MyTeam.h"
#include "Framework/Tournament/TournamentTimes.h"
#include "Meta/Tournament/Parts/TournamentMarks.h"

TournamentPeriod TeamChestSchedule::Period() const
{
    const int64_t end = _marks.ProfileTime(ProfileMark::ChestEnd).value_or(_calendar.GetEndTs(_marks.Now()));
    return {_calendar.CalculateStartTsBasedOnEndTs(end), end};
}

int64_t TeamChestSchedule::FinishedTime() const
{
    return std::max(_marks.DeviceStamp(DeviceMark::ChestFinished).value_or(-1),
        _marks.ProfileStamp(ProfileMark::ChestFinished).value_or(-1));
}

bool TeamChestSchedule::IsPending() const
{
    const TournamentPeriod period = Period();
    return period.End <= _marks.Now() && FinishedTime() < period.Start && _myTeam.HasTeam();
}

bool TeamChestSchedule::HasResult() const
{
    const int64_t lastEnd = _calendar.GetCurrentTournamentEndTs(_marks.Now());
    return lastEnd <= _marks.Now() && FinishedTime() <= lastEnd;
}

bool TeamChestSchedule::IsDue() const { return _myTeam.HasTeam() && HasResult(); }

bool TeamChestSchedule::IsOutdated() const { return Period().End < _calendar.GetCurrentTournamentEndTs(_marks.Now()); }

bool TeamChestSchedule::NeedsIntroduction() const
{
    const TournamentPeriod period = Period();
    return _marks.Now() < period.End && _marks.DeviceStamp(DeviceMark::ChestIntroduced).value_or(0) < period.Start &&
           _marks.DeviceStamp(DeviceMark::ChestEntered).value_or(0) < period.Start;
}

void TeamChestSchedule::MarkEntered() { _marks.StampDevice(DeviceMark::ChestEntered); }

void TeamChestSchedule::MarkFinished()
{
    _marks.SetProfileTime(ProfileMark::ChestFinished, _marks.Now());
    _marks.RemoveFromProfile(ProfileMark::ChestEnd);
    _marks.StampDevice(DeviceMark::ChestFinished);
    _marks.RemoveFromDevice(DeviceMark::ChestEntered);
    _marks.Announce();
    Log::Warning(Format("UpdateUserPub: {0}", _marks.Now()));
}
