#pragma once
#include "Common/Text/Scrivo.h"

class TimeUtility;

// One of a player's counters, as a profile shows it.
class ProfileStatistic : public Component
{
public:
    const std::string& Id() const { return _id; }  // in the wallet
    void Show(int amount);

    void Fields(FieldList& f) override
    {
        f.FIELDS(_txtValue);
        f("Id", _id)("IsMinutes", _isMinutes);
    }

private:
    std::string _id;
    bool _isMinutes = false;
    Ref<Scrivo> _txtValue;
    Service<TimeUtility> _timeUtility;
};
