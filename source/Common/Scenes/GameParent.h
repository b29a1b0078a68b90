#pragma once
#include "Common/Scenes/SceneRoots.h"
#include "Engine/Scene/Scene.h"
#include <optional>

struct FocusChanged;

// The root of the level scene. Time stands still while the player looks elsewhere.
class GameParent : public Component
{
public:
    void SetActive(bool state);
    SceneObject& World() const { return *_menuParent; }  // levels stand here
    SceneObject& Interface() const { return *_uiParent; }

    void Created() override;
    void OnDisabled() override { _pause.reset(); }
    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _menuParent, _uiParent;
    Service<SceneRoots> _roots;
    Service<Topic<FocusChanged>> _focus;
    std::optional<Pause> _pause;
};
