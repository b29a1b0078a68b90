#include "Meta/Play/KeepPlayingDialog.h"

#include "Common/Menu/DialogFlows.h"

void KeepPlayingDialog::Created()
{
    AnimatedDialog::Created();
    OnPress(*_btnPlay, [this] { return OnPlayClicked(); });
}

Task<> KeepPlayingDialog::OnPlayClicked()
{
    _playDoor->Create().Forget();
    co_await CloseAnimatedAsync();
}
