#pragma once
#include "Common/Dialogs/AnimatedUI.h"

// Says that there are no moves left, then closes by itself.
class OutOfMovePopUp : public AnimatedUIAsync<OutOfMovePopUp>
{
public:
    Task<> Play();
};
