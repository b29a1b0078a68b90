#pragma once
#include "Engine/Interface/Button.h"

class MiniGameVisit;

// What stands around every game: a camera for games without their own, the place of the dialogs, and the way out.
class MiniGameFrame : public Component
{
public:
    SceneObject& Dialogs() const { return *_dialogs; }
    void DeactivateCamera() { _camera->SetActive(false); }

    void Init(MiniGameVisit& visit) { _visit = &visit; }
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<SceneObject> _camera, _dialogs;
    Ref<Button> _btnExit;
    MiniGameVisit* _visit = nullptr;
};

// The scene of the selected game. Throws when there is none or it cannot be loaded.
void ComposeMiniGameScene(Scope& scene);
