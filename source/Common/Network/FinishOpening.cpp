#include "Common/Network/FinishOpening.h"
#include "Common/Dialogs/AnimatedUI.h"

void FinishOpeningWhenStopped(AnimatedDialog& dialog)
{
    const Ref<Timeline> opening = dialog.Options().Sequence;
    opening->Stopped.Subscribe(dialog.Life(), [opening, isOpening = true](const TimelineStopped&) mutable {
        if (std::exchange(isOpening, false) && opening) opening->SetPlace(opening->Length());
    });
}
