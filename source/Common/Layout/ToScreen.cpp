#include "Common/Layout/ToScreen.h"
#include "Engine/Interface/Canvas.h"

// None for an object that is drawn in screen space.
static const Camera* CameraThatShows(const SceneObject& object)
{
    const Canvas* outermost = nullptr;
    for (const SceneObject* at = &object; at; at = at->Parent())
        if (const auto* canvas = at->Find<Canvas>()) outermost = canvas;
    return outermost ? outermost->Through.Get() : object.In().Get<Screen>().Main();
}

Bounds ToScreen(const SceneObject& object, const Bounds& inside)
{
    const Camera* camera = CameraThatShows(object);
    auto pixel = [&](Vector2 corner) {
        const Vector3 world = object.World().Apply(corner);
        return camera ? camera->ToScreen(world) : Vector2(world);
    };
    const Vector2 a = pixel(inside.Min), b = pixel(inside.Max);
    return Bounds{a, a}.With({b, b});
}
