#include "MiniGames/Arcade/Movers/SpriteMover.h"
#include "Engine/Draw/Sprite.h"
#include "Engine/Motion/Tween.h"
#include "MiniGames/Arcade/Movers/FlappyEvents.h"

void SpriteMover::Started()
{
    FlappyEvents::Above(*this).OnStartAction.Subscribe(Life(), [this](auto) {
        const auto scroll = [this, &sprite = Owner().Get<Sprite>()](float share) { sprite.Scroll = Direction * share; };
        Animate(
            *this, 0, 1, Direction.Length() / Speed, scroll, {.Curve = Linear, .Loops = -1, .Loop = LoopKind::Onwards});
    });
}
