#pragma once
#include "Engine/Scene/Scene.h"

// Flips the image or sprite of its object from left to right.
class MagicMirror : public Component
{
public:
    void Created() override { UpdateUV(); }
    void UpdateUV();
};
