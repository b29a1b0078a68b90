#pragma once
#include "Engine/Scene/Scene.h"

// The developers' menu: two buttons that each open a panel. In the panels, a button runs the aid that stands beside it.
class TestUiManager : public Component
{
public:
    void Created() override;

private:
    void OpenWith(const char* button, const char* panel);
};
