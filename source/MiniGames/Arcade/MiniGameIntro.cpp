#include "MiniGames/Arcade/MiniGameIntro.h"
#include "MiniGames/Arcade/Widgets/UiToolkitAnimator.h"

Task<> MiniGameIntro::WaitForPlayer()
{
    if (!Owner().IsActiveSelf()) co_return;
    co_await _btnStart->NextClick(Life());
    co_await UiToolkitAnimator::DoFade(Owner(), 0.2, 0).Done(Life());
    Owner().SetActive(false);
    Owner().Get<Group>().Opacity = 1;  // for the next time it is shown
}
