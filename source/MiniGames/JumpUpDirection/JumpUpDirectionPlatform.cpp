#include "MiniGames/JumpUpDirection/JumpUpDirectionPlatform.h"
#include "Engine/Draw/Sprite.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Physics/Body.h"

void JumpUpDirectionPlatform::Fields(FieldList& f)
{
    f.FIELDS(_renderer);
    f("Delay", _delay);
}

void JumpUpDirectionPlatform::Created()
{
    Owner().Get<Body>().Entered.Subscribe(Life(), [this](const Contact& contact) {
        if (contact.Pushes && contact.Other->Owner().Tag == "Player") Melt();
    });
}

void JumpUpDirectionPlatform::Melt()
{
    if (std::exchange(_isMelting, true)) return;
    Fade(*_renderer, 0, _delay, {.Curve = InCubic});
    Scale(_renderer->Owner(), 0.6f, _delay, {.Curve = InQuad});
    Owner().Destroy(_delay);
}
