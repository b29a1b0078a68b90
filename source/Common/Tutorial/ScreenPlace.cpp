#include "Common/Tutorial/ScreenPlace.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/Scene.h"

// None for what lies on the screen itself.
static const Camera* CameraOf(const SceneObject& object)
{
    const Canvas* outermost = nullptr;
    for (const SceneObject* at = &object; at; at = at->Parent())
        if (const auto* canvas = at->Find<Canvas>()) outermost = canvas;
    return outermost ? outermost->Through.Get() : object.In().Get<Screen>().Main();
}

Bounds ToScreen(const SceneObject& object, const Bounds& inside)
{
    const Camera* camera = CameraOf(object);
    auto pixel = [&](Vector2 corner) {
        const Vector3 world = object.World().Apply(corner);
        return camera ? camera->ToScreen(world) : Vector2(world);
    };
    const Vector2 a = pixel(inside.Min), b = pixel(inside.Max);
    return Bounds{a, a}.With({b, b});
}

void MoveClearOf(Rectangle& bubble, const Bounds& pixels)
{
    constexpr float AboveTarget = 60, BelowTarget = 200,
                    BelowTop = 200;  // units; the last is for the bird on the bubble
    const Canvas& canvas = *bubble.Owner().FindInParents<Canvas>();
    const Bounds target{ToInside(canvas.Owner(), pixels.Min), ToInside(canvas.Owner(), pixels.Max)};
    const Bounds safe = canvas.SafeArea();
    const float half = bubble.Size().Y / 2, above = target.Max.Y + AboveTarget + half,
                below = target.Min.Y - BelowTarget - half;
    Vector2 place = bubble.AnchoredPosition();
    if (place.Y >= above || place.Y <= below) return;
    place.Y = above + half + BelowTop <= safe.Max.Y ? above : std::max(below, safe.Min.Y + half);
    bubble.SetAnchoredPosition(place);
}
