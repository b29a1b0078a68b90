#pragma once
#include "Engine/Scene/Scene.h"

class Image;

// Lets a painted strip go on to both edges of a parent that is wider than itself, so that a wide window shows more
// landscape instead of a larger one. It stands in the middle of its parent, and needs no further pixels.
class Panorama : public Component
{
public:
    void LateUpdate() override;
    void Fields(FieldList& f) override { f("Stretches", _stretches); }

private:
    void Repeat(float room);
    void AddCopy();

    bool _stretches = false;  // for skies and grounds; mirrored copies fill what is left on both sides

    float _leastWidth = 0;
    std::vector<Ref<Image>> _copies;  // left and right by turns, from the middle outwards
};
