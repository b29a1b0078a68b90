#pragma once
#include "Engine/Interface/Button.h"

// On a button: opens the list of all games, over the menu or over the game that is played.
class BtnExit : public Component
{
public:
    void Created() override;
};
