#include "MiniGames/Arcade/MiniGameIntro.h"
#include "Engine/Interface/Group.h"
#include "Engine/Motion/Tween.h"

Task<> MiniGameIntro::WaitForPlayer()
{
    if (!Owner().IsActiveSelf()) co_return;
    co_await _btnStart->NextClick(Life());
    co_await Fade(Owner().Get<Group>(), 0, 0.2).Done(Life());
    Owner().SetActive(false);
}
