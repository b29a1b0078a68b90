#include "Common/Network/ConnectingDialog.h"
#include "Engine/Interface/Group.h"

void ConnectingDialog::SetInvisibleMode()
{
    if (Ref<Timeline> opening = std::exchange(Options().Sequence, {})) opening->Stop();
    _canvasGroup->Opacity = 0;
}

void ConnectingDialog::FadeInAtOnce()
{
    Timeline& opening = *Options().Sequence;
    opening.SetPlace(opening.Clips().front()->At);
}

// It fades in only after a moment, so that a quick answer does not make the screen flicker.
Task<> ConnectingDialog::CloseAnimatedAsync()
{
    if (_canvasGroup->Opacity == 0) SetInvisibleMode();
    return AnimatedDialog::CloseAnimatedAsync();
}

void ConnectingDialog::Fields(FieldList& f) { f.FIELDS(_canvasGroup); }
