#include "Common/Scenes/MiniGameParent.h"
#include "Engine/Services/AppEvents.h"
#include "Engine/Services/Topic.h"

void MiniGameParent::Init(SceneRoots& roots, Topic<FocusChanged>& focus)
{
    roots.MiniGame = *this;
    focus.Subscribe(
        Life(), [this](const FocusChanged& changed) { SetPaused(!changed.HasFocus && _parent->IsActive()); });
}

void MiniGameParent::SetPaused(bool paused)
{
    if (paused == _ownTimeScale.has_value()) return;
    double& timeScale = Owner().Loop().TimeScale;
    if (paused) _ownTimeScale = std::exchange(timeScale, 0);
    else timeScale = *std::exchange(_ownTimeScale, std::nullopt);
}

void MiniGameParent::Fields(FieldList& f) { f("Parent", _parent); }
