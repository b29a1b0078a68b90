#pragma once
#include "Framework/Storage/Period.h"

class FieldList;

// When the merge board gives a free magnet: an authored first period of 3 days, then the same every week.
class MergeMagnetTime
{
public:
    static constexpr int64_t Duration = 3 * Day;

    int64_t GetStartTs(int64_t nowTime) const { return _period.GetStartTs(nowTime); }
    int64_t GetEndTs(int64_t nowTime) const { return _period.GetEndTs(nowTime); }
    int64_t GetCurrentTournamentEndTs(int64_t nowTime) const { return _period.GetCurrentEndTs(nowTime); }
    int64_t CalculateStartTsBasedOnEndTs(int64_t endTs) const { return AddCapped(endTs, -Duration); }
    void Fields(FieldList& f);

private:
    WeeklyPeriod _period;
};
