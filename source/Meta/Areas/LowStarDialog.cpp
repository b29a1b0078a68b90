#include "Meta/Areas/LowStarDialog.h"

#include "Common/Menu/DialogFlows.h"

void LowStarDialog::Created()
{
    AnimatedDialog::Created();
    OnPressOnce(*_btnContinue, [this] { return CloseThen(*this, [this] { return Task<>(_playDoor->Create()); }); });
}
