#pragma once
#include "Engine/Draw/Camera.h"
#include "Engine/Interface/Image.h"

// Shows in an image of the interface what a camera sees of the world.
class RenderParticlesEffect : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Camera> _particlesCamera;  // none: that of its own object
    Ref<Image> _targetImage;
    Vector2 _imageResolution{256, 256};
    Service<Screen> _screen;
};
