#pragma once
#include "Engine/Interface/Button.h"
#include "Engine/Interface/Group.h"

// A button that cannot be used now is pale. It needs a Group beside it.
inline void SetUsableOrDim(Button& button, bool isUsable)
{
    button.Interactable = isUsable;
    button.Owner().Get<Group>().Opacity = isUsable ? 1 : 0.5f;
}
