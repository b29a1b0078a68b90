#include "Common/Tutorial/TutorialHand.h"
#include "Common/Controls/FadeAway.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Canvas.h"

void TutorialHand::Fields(FieldList& f)
{
    f.FIELDS(_handParent, _leftAnim, _rightAnim, _upAnim, _downAnim, _tapAnim, _dragAnim);
}

void TutorialHand::Dispose()
{
    if (!std::exchange(_isDisposed, true) && Exists()) FadeAway(Owner());
}

Vector2 TutorialHand::Size() const { return Vector2{190, 240} * Canvas::ScaleOn(_screen->Size()); }

Vector2 TutorialHand::SideWithRoom(Vector2 tip) const
{
    return {tip.X + Size().X <= _screen->Size().X ? 1.0f : -1.0f, tip.Y >= Size().Y ? 1.0f : -1.0f};
}

void TutorialHand::ShowTapAnim() { TapFrom(SideWithRoom(Vector2(_handParent->Position()))); }

void TutorialHand::TapCornerOf(Bounds pixels)
{
    const Vector2 corner = pixels.Size() * Vector2{0.42f, -0.46f};  // a little inside the lower right one
    Vector2 side = SideWithRoom(pixels.Centre() + corner);
    const Vector2 tip = pixels.Centre() + corner * side;
    PlaceAt(tip);
    if (tip.X < Size().X) side.X = 1;
    TapFrom(side);
}

void TutorialHand::TapFrom(Vector2 side)
{
    _tapAnim->SetLocalScale({side.X, side.Y, 1});
    _tapAnim->SetActive(true);
}

void TutorialHand::CancelLastAnim()
{
    _lastAnim.Cancel();
    _lastAnim.Renew();
    _dragAnim->SetActive(false);
}

Task<> TutorialHand::RunDragAnim(Vector3 destPos, CancelToken until)
{
    const CancelSource over(until, Life());
    const Vector3 startPos = _handParent->Position();
    for (;;)
    {
        CancelLastAnim();
        const CancelSource moving(_lastAnim.Token(), over.Token());
        PlayDragAnimInternal(destPos, startPos, moving.Token()).Forget();
        co_await WaitUntil([this] { return _merge->IsPointerDown; }, over.Token());
        CancelLastAnim();
        co_await WaitWhile([this] { return _merge->IsPointerDown; }, over.Token());
    }
}

Task<> TutorialHand::PlayDragAnimInternal(Vector3 destPos, Vector3 startPos, CancelToken until)
{
    for (;;)
    {
        PlaceAt(startPos);
        _dragAnim->SetActive(true);
        co_await Move(*_handParent, destPos, 1).Done(until);
        _dragAnim->SetActive(false);
        co_await Delay(1, until);
    }
}
