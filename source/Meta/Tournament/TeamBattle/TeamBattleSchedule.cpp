#include "Meta/Tournament/TeamBattle/TeamBattleSchedule.h"

#include "Framework/Tournament/TournamentTimes.h"
#include "Meta/Tournament/Parts/TournamentMarks.h"

TournamentPeriod TeamBattleSchedule::Period() const
{
    const int64_t end = _calendar->GetCurrentTournamentEndTs(_marks->Now());
    return {_calendar->CalculateStartTsBasedOnEndTs(end), end};
}

int64_t TeamBattleSchedule::FinishedTime() const
{
    return _marks->ProfileStamp(ProfileMark::BattleFinished).value_or(-1);
}

bool TeamBattleSchedule::IsPending() const
{
    const TournamentPeriod period = Period();
    return period.End <= _marks->Now() && FinishedTime() < period.Start && _marks->DeviceHas(DeviceMark::BattleEntered);
}

bool TeamBattleSchedule::IsDue() const
{
    const TournamentPeriod period = Period();
    return period.End <= _marks->Now() && FinishedTime() <= period.End &&
           _marks->DeviceStamp(DeviceMark::BattleEntered).value_or(0) >= period.Start;
}

void TeamBattleSchedule::MarkEntered(int64_t time) { _marks->StampDevice(DeviceMark::BattleEntered, time); }

void TeamBattleSchedule::MarkFinished(int64_t end)
{
    _marks->SetProfileTime(ProfileMark::BattleFinished, end + 1);
    _marks->RemoveFromDevice(DeviceMark::BattleEntered, end);
    _marks->Announce();
}
