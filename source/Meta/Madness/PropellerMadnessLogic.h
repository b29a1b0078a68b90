#pragma once
#include "Common/Progress/MadnessLogic.h"
#include "Meta/Madness/MadnessEventLogic.h"

class PropellerMadnessLogic : public MadnessEventLogic
{
public:
    PropellerMadnessLogic() : MadnessEventLogic(MadnessLogic::PropellerMadnessId) {}
};
