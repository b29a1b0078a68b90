#pragma once
#include "Engine/Draw/Renderer.h"
#include "Framework/Utility/AddressableLoader.h"

class Screen;

// A window onto a painted scene (see assets/episodes/README.md). The scene is cut to the window and not shrunk, so the
// home page, cards and dialogs share one set of pixels for each of its pictures. A small window is itself scaled down.
class SceneView : public DrawGroup
{
public:
    void Show(const AddressableLoader& scene);  // an empty address shows nothing

    void Started() override;
    void LateUpdate() override { Fit(); }
    void Enter(DrawState& state, const Placement& place) const override;
    void Fields(FieldList& f) override;

private:
    void Fit();
    void PreparePictures() const;

    AddressableLoader _scene;  // a template may name the first one
    bool _showsFocus = false;  // centres on the scene's child "Focus" instead of standing on its lower edge

    Service<Screen> _screen;
    Ref<SceneObject> _shown;
    Vector2 _fittedTo;
};
