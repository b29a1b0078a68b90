#pragma once
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Image.h"

// A picture to tap, which wobbles when it was right and flashes red when it was wrong. Needs a Button and an Image.
class EffectableButton : public Component
{
public:
    int ID = 0;

    void Set(PictureRef sprite, int id, std::function<void(EffectableButton&)> callback);  // none: keeps its picture
    Task<> PlayCorrect();
    Task<> PlayError();

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Motion Flash(Colour colour, double halfSeconds);

    Ref<Image> _image;                                   // none: the one on its own object
    double _errorDuration = 0.2, _effectDuration = 0.5;  // seconds
    float _punchPower = 14;                              // degrees
    Colour _flashColour{0.5f, 0.5f, 0.5f, 1};
    std::function<void(EffectableButton&)> _callback;
    Motion _punch, _flash;
};
