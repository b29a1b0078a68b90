#pragma once
#include "Engine/Scene/Scene.h"

class Image;

// Lets a painted strip go on to both edges of a parent that is wider than itself, so that a wide window shows more
// landscape instead of a larger one. It stands in the middle of its parent, and needs no further pixels.
class Panorama : public Component
{
public:
    void Started() override { LateUpdate(); }  // its first frame is as wide as the others
    void LateUpdate() override;
    void Fields(FieldList& f) override { f("Stretches", _stretches)("Repeats", _repeats); }

private:
    void Repeat(float room);
    void AddCopy();

    bool _stretches = false;  // for skies and grounds; mirrored copies fill what is left on both sides
    float _repeats = 1;       // of the picture's width, from each edge: less than half spares its middle

    float _leastWidth = 0;
    std::vector<Ref<Image>> _copies;  // left and right by turns, from the middle outwards
};
