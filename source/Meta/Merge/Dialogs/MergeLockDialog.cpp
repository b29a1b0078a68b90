#include "Meta/Merge/Dialogs/MergeLockDialog.h"

#include "Common/Menu/DialogFlows.h"

void MergeLockDialog::Created()
{
    AnimatedDialog::Created();
    OnPressOnce(*_btnPlay, [this] { return ShowPlayDialog(); });
}

Task<> MergeLockDialog::ShowPlayDialog()
{
    co_await CloseAnimatedAsync();
    co_await _playDoor->Create();
}
