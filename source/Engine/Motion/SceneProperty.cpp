#include "Engine/Motion/SceneProperty.h"
#include "Engine/Scene/Scene.h"

SceneProperty::SceneProperty(SceneObject& object, Property which) : _object(object), _which(which)
{
    if (which == Property::Slide) _slides = &Need(object.Find<ISlides>(), "the rectangle of " + object.Name);
}

Vector3 SceneProperty::Get() const
{
    switch (_which)
    {
    case Property::Position: return _object.Position();
    case Property::LocalPosition: return _object.LocalPosition();
    case Property::Rotation: return {0, 0, _object.Rotation()};
    case Property::LocalRotation: return {0, 0, _object.LocalRotation()};
    case Property::Scale: return _object.LocalScale();
    case Property::Slide: return _slides->SlidePlace();
    }
    return {};
}

void SceneProperty::Set(Vector3 value, Axes only) const
{
    if (only != Axes::All)
    {
        Vector3 now = Get();
        if (!(int(only) & int(Axes::X))) value.X = now.X;
        if (!(int(only) & int(Axes::Y))) value.Y = now.Y;
        if (!(int(only) & int(Axes::Z))) value.Z = now.Z;
    }
    switch (_which)
    {
    case Property::Position: return _object.SetPosition(value);
    case Property::LocalPosition: return _object.SetLocalPosition(value);
    case Property::Rotation: return _object.SetRotation(value.Z);
    case Property::LocalRotation: return _object.SetLocalRotation(value.Z);
    case Property::Scale: return _object.SetLocalScale(value);
    case Property::Slide: return _slides->SlideTo(value);
    }
}
