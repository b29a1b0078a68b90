#pragma once
#include "Common/Scenes/SceneRoots.h"
#include "Engine/Interface/Group.h"
#include "Engine/Scene/Scene.h"

// The root of the menu scene.
class MainMenuParent : public Component
{
public:
    void SetActive(bool state);
    SceneObject& Pages() const { return *_pages; }
    SceneObject& Dialogs() const { return *_dialogs; }  // above the pages
    bool ShowsDialog() const;

    void Created() override { _roots->Menu = *this; }
    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _menuParent, _pages, _dialogs;
    Ref<Group> _uiCanvasGroup;
    Service<SceneRoots> _roots;
};
