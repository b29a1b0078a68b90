#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Menu/Doors.h"

// Tells where stars come from, and leads to the next level.
class LowStarDialog : public AnimatedUIAsync<LowStarDialog>
{
public:
    void Created() override;
    void Fields(FieldList& f) override { f.FIELDS(_btnContinue); }

private:
    Ref<Button> _btnContinue;
    Service<PlayDoor> _playDoor;
};
