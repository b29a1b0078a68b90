#include "Gameplay/UI/TutorialHighlight.h"
#include "Engine/Motion/Tween.h"

void TutorialHighlight::Created()
{
    _shownAt = Owner().Loop().Time();
    Fade(Owner().Get<Overlay>(), 0, FadeTime, {.From = true});
}

// The second tap of an impatient finger, meant for the button that opened it, does not end it.
void TutorialHighlight::PointerClick(PointerEvent&)
{
    if (_isSkippable && Owner().Loop().Time() - _shownAt > DoubleTapTime) Dispose();
}

void TutorialHighlight::UnmaskOn(Rectangle& target, bool raycastTarget)
{
    Owner().Get<Overlay>().Holes.push_back({.Target = target, .Shape = _holeShape, .LetsThrough = !raycastTarget});
}

void TutorialHighlight::UnmaskOn(Bounds pixels, bool raycastTarget)
{
    const Transform& here = Owner().World();
    Bounds inside{Vector2(here.Undo(pixels.Min)), Vector2(here.Undo(pixels.Max))};
    Owner().Get<Overlay>().Holes.push_back({.At = inside, .Shape = _holeShape, .LetsThrough = !raycastTarget});
}

void TutorialHighlight::Dispose()
{
    if (std::exchange(_isDisposed, true) || !Exists()) return;
    OnDisposed.Publish();
    if (!Exists()) return;
    Fade(Owner().Get<Overlay>(), 0, FadeTime);
    Owner().Destroy(FadeTime);
}
