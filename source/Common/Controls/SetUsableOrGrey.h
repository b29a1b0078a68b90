#pragma once
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Image.h"

inline void SetUsableOrGrey(Button& button, bool isUsable)
{
    button.Interactable = isUsable;
    for (Image* image : button.Owner().AllInChildren<Image>()) image->Grey = !isUsable;
}
