#pragma once
#include "Common/Progress/MadnessLogic.h"
#include "Meta/Madness/MadnessEventLogic.h"

class BookOfTreasureLogic : public MadnessEventLogic
{
public:
    BookOfTreasureLogic() : MadnessEventLogic(MadnessLogic::BookOfTreasureId) {}
};
