#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

class Rectangle;
class Text;

// Lets a bubble grow with its text: first in width, up to a limit, and then the whole row in height. Neither shrinks
// back.
class ItemSizeFitter : public Component
{
public:
    void FitSize();

    void Fields(FieldList& f) override;

private:
    Ref<Text> _observed;     // stretches with the bubble
    Ref<Rectangle> _bubble;  // stretches in height with the row, which is this object
    float _maxWidth = 0;     // of the bubble
};
