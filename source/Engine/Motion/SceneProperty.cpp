#include "Engine/Motion/SceneProperty.h"
#include "Engine/Draw/Renderer.h"

SceneProperty::SceneProperty(SceneObject& object, Property which) : _object(object), _which(which)
{
    auto find = [&]<class T>(T*& place, const char* what) {
        place = object.Find<T>();
        if (!place) throw std::runtime_error(object.Name + " does not have " + what + " component");
    };
    if (which == Property::Slide) find(_slides, "Rectangle");
    if (which == Property::Fill) find(_fills, "Image");
    if (which == Property::ShadowTint || which == Property::ShadowDistance) find(_shadow, "Shadow");
    if (which == Property::Fade && !(_fades = object.Find<IFades>())) _which = Property::FadeRenderer;
    if (_which == Property::Tint || _which == Property::Glow || _which == Property::FadeRenderer)
        find(_renderer, "Renderer");
}

SceneProperty::Parts SceneProperty::Get() const
{
    auto vector = [](Vector3 v) { return Parts{v.X, v.Y, v.Z}; };
    auto colour = [](const Colour& c) { return Parts{c.R, c.G, c.B, c.A}; };
    switch (_which)
    {
    case Property::Position: return vector(_object.Position());
    case Property::LocalPosition: return vector(_object.LocalPosition());
    case Property::Rotation: return {0, 0, _object.Rotation()};
    case Property::LocalRotation: return {0, 0, _object.LocalRotation()};
    case Property::Scale: return vector(_object.LocalScale());
    case Property::Slide: return vector(_slides->SlidePlace());
    case Property::Tint: return colour(_renderer->Tint);
    case Property::Glow: return colour(_renderer->Glow);
    case Property::FadeRenderer: return {_renderer->Tint.A};
    case Property::Fade: return {_fades->FadeLevel()};
    case Property::Fill: return {_fills->FillLevel()};
    case Property::ShadowTint: return colour(_shadow->ShadowTint());
    case Property::ShadowDistance: return vector(_shadow->ShadowDistance());
    }
    return {};
}

Vector3 SceneProperty::GetVector() const
{
    Parts parts = Get();
    return {parts[0], parts[1], parts[2]};
}

void SceneProperty::Set(Parts value, Axes only) const
{
    if (only != Axes::All)
    {
        Parts now = Get();
        for (int i = 0; i < 3; ++i)
            if (!(int(only) >> i & 1)) value[i] = now[i];
    }
    Vector3 vector(value[0], value[1], value[2]);
    Colour colour{value[0], value[1], value[2], value[3]};
    switch (_which)
    {
    case Property::Position: return _object.SetPosition(vector);
    case Property::LocalPosition: return _object.SetLocalPosition(vector);
    case Property::Rotation: return _object.SetRotation(vector.Z);
    case Property::LocalRotation: return _object.SetLocalRotation(vector.Z);
    case Property::Scale: return _object.SetLocalScale(vector);
    case Property::Slide: return _slides->SlideTo(vector);
    case Property::Tint: _renderer->Tint = colour; return;
    case Property::Glow: _renderer->Glow = colour; return;
    case Property::FadeRenderer: _renderer->Tint.A = value[0]; return;
    case Property::Fade: return _fades->FadeTo(value[0]);
    case Property::Fill: return _fills->FillTo(value[0]);
    case Property::ShadowTint: _shadow->ShadowTint() = colour; return;
    case Property::ShadowDistance: _shadow->ShadowDistance() = vector; return;
    }
}
