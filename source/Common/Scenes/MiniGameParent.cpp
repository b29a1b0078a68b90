#include "Common/Scenes/MiniGameParent.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Topic.h"

void MiniGameParent::Created()
{
    _roots->MiniGame = *this;
    _focus->Subscribe(
        Life(), [this](const FocusChanged& changed) { SetPaused(!changed.HasFocus && _parent->IsActive()); });
}

void MiniGameParent::SetPaused(bool paused)
{
    if (paused == _ownTimeScale.has_value()) return;
    double& timeScale = Owner().Loop().TimeScale;
    if (paused) _ownTimeScale = std::exchange(timeScale, 0);
    else
    {
        if (timeScale == 0) timeScale = *_ownTimeScale;  // else the game has ended a pause of its own meanwhile
        _ownTimeScale.reset();
    }
}

void MiniGameParent::Fields(FieldList& f) { f("Parent", _parent); }
