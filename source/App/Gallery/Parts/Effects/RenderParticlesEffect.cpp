#include "App/Gallery/Parts/Effects/RenderParticlesEffect.h"
#include "Engine/Draw/Screen.h"

void RenderParticlesEffect::Fields(FieldList& f)
{
    f("particlesCamera", _particlesCamera)("imageResolution", _imageResolution)("targetImage", _targetImage);
}

void RenderParticlesEffect::Created()
{
    Camera& camera = _particlesCamera ? *_particlesCamera : Owner().Get<Camera>();
    PictureRef picture = _screen->NewPicture(int(_imageResolution.X), int(_imageResolution.Y));
    camera.DrawInto(picture);
    _targetImage->Shown = picture;
}
