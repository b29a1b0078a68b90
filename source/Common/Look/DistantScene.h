#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Scene/Scene.h"
#include "Framework/Utility/AddressableLoader.h"

class Pictures;

// Shows a painted scene (see assets/episodes/README.md) on the object's Image, calm and out of focus. All its pictures
// become a single small one, made beside the frames: drawing it costs no more than a plain ground.
class DistantScene : public Component
{
public:
    void Show(const AddressableLoader& scene);

    void LateUpdate() override;  // paints it anew for a window of another size
    void Fields(FieldList& f) override { f("Scene", _scene); }

private:
    PictureRef Painted(Vector2 window) const;

    AddressableLoader _scene;  // a template may name the first one
    Vector2 _paintedFor;
    PictureRef _next;  // while it is being made
    Service<Pictures> _pictures;
};
