#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Menu/Doors.h"

// Invites the player to another level.
class KeepPlayingDialog : public AnimatedUIAsync<KeepPlayingDialog>
{
public:
    void Created() override;
    void Fields(FieldList& f) override { f.FIELDS(_btnPlay); }

private:
    Task<> OnPlayClicked();

    Ref<Button> _btnPlay;
    Service<PlayDoor> _playDoor;
};
