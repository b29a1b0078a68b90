#include "Meta/Profile/ProfileStatistic.h"
#include "Common/Toolkit/TimeUtility.h"

void ProfileStatistic::Show(int amount)
{
    _txtValue->SetText(_isMinutes ? _timeUtility->GetTimeString(int64_t(amount) * 60, false) : std::to_string(amount));
}
