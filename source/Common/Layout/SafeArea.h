#pragma once
#include "Engine/Interface/Canvas.h"

// Keeps its rectangle clear of notches and rounded corners, whatever the screen's size becomes.
class SafeArea : public Component
{
public:
    void Created() override { Fit(); }
    void LateUpdate() override { Fit(); }

private:
    void Fit();
};
