#pragma once
#include "Common/Scenes/SceneRoots.h"
#include "Engine/Scene/Scene.h"
#include <optional>

struct FocusChanged;

// The root of the scene in which mini-games are played. Time stands still here too while the player looks elsewhere.
class MiniGameParent : public Component
{
public:
    void SetActive(bool state) { _parent->SetActive(state); }
    SceneObject& Parent() const { return *_parent; }  // each game stands here

    void Created() override;
    void OnDisabled() override { SetPaused(false); }
    void Fields(FieldList& f) override;

private:
    void SetPaused(bool paused);
    Ref<SceneObject> _parent;
    Service<SceneRoots> _roots;
    Service<Topic<FocusChanged>> _focus;
    std::optional<double> _ownTimeScale;  // while paused: a game may have stopped time itself
};
