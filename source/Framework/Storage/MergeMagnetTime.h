#pragma once
#include "Framework/Storage/Period.h"

class FieldList;

// When the merge board gives a free magnet: an authored first period of 3 days, then the same every week.
class MergeMagnetTime : public WeeklyPeriod
{
public:
    static constexpr int64_t Duration = 3 * Day;

    int64_t CalculateStartTsBasedOnEndTs(int64_t endTs) const { return AddCapped(endTs, -Duration); }
    void Fields(FieldList& f);
};
