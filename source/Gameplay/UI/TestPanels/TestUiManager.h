#pragma once
#include "Engine/Scene/Scene.h"

// The developers' menu: two buttons that each open a panel. A button in a panel runs the aid on its own object.
class TestUiManager : public Component
{
public:
    void Created() override;

private:
    void OpenWith(const char* button, const char* panel);
};
