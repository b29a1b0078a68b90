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
    void OnDisabled() override { _pause.reset(); }
    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _parent;
    Service<SceneRoots> _roots;
    Service<Topic<FocusChanged>> _focus;
    std::optional<Pause> _pause;
};
