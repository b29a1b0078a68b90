#include "Meta/Areas/LowStarDialog.h"

#include "Common/Menu/DialogFlows.h"

void LowStarDialog::Created()
{
    AnimatedDialog::Created();
    OnPressOnce(*_btnContinue, [this] {
        return CloseThen(
            *this, [this] { return OpenPlayDialog(); }, Closing::Begun);
    });
}

Task<> LowStarDialog::OpenPlayDialog() { co_await _playDialogFactory->Create(); }
