#pragma once
#include "Engine/Data/Assets.h"
#include "Engine/Interface/Image.h"

class Scrivo;

// One level on the road map: passed, current or locked.
class RoadMapButton : public Component
{
public:
    void Show(int index, int currentLevel);
    void Fields(FieldList& f) override;

private:
    PictureRef _passedSprite, _currentSprite, _lockSprite;
    Ref<Scrivo> _textNumber;
    Ref<SceneObject> _padlock, _glow;
};
