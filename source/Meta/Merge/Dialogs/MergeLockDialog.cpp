#include "Meta/Merge/Dialogs/MergeLockDialog.h"

#include "Common/Menu/DialogFlows.h"

void MergeLockDialog::Created()
{
    AnimatedDialog::Created();
    OnPressOnce(*_btnPlay, [this] { return CloseThen(*this, [this] { return Task<>(_playDoor->Create()); }); });
}
