#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Menu/Doors.h"

// The merge board opens after the first level: leads there.
class MergeLockDialog : public AnimatedUIAsync<MergeLockDialog>
{
public:
    void Created() override;
    void Fields(FieldList& f) override { f.FIELDS(_btnPlay); }

private:
    Ref<Button> _btnPlay;
    Service<PlayDoor> _playDoor;
};
