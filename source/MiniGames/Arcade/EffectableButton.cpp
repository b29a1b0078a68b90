#include "MiniGames/Arcade/EffectableButton.h"
#include "Engine/Motion/Tween.h"

void EffectableButton::Created()
{
    if (!_image) _image = Owner().Get<Image>();
    Owner().Get<Button>().AddListener(
        [this] {
            if (_callback) _callback(*this);
        },
        Life());
}

void EffectableButton::Fields(FieldList& f)
{
    f.FIELDS(_image);
    f("ErrorDuration", _errorDuration)("EffectDuration", _effectDuration)("PunchPower", _punchPower);
    f("FlashColour", _flashColour);
}

void EffectableButton::Set(PictureRef sprite, int id, std::function<void(EffectableButton&)> callback)
{
    if (sprite) _image->Shown = std::move(sprite);
    ID = id;
    _callback = std::move(callback);
}

Task<> EffectableButton::PlayCorrect()
{
    _punch.Complete();
    _punch = Punch(Owner(), Property::Rotation, {0, 0, _punchPower}, _effectDuration);
    Flash(_flashColour, _effectDuration / 4);
    co_await _punch.Done(Life());
}

Task<> EffectableButton::PlayError() { co_await Flash({1, 0, 0, 1}, _errorDuration).Done(Life()); }

// An earlier flash ends first, so that the picture always comes back to its own colour.
Motion EffectableButton::Flash(Colour colour, double halfSeconds)
{
    _flash.Complete();
    return _flash = Tint(*_image, colour, halfSeconds, {.Loops = 2, .Loop = LoopKind::BackAndForth});
}
