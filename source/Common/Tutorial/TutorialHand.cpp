#include "Common/Tutorial/TutorialHand.h"
#include "Common/Controls/FadeAway.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Interface/Canvas.h"

void TutorialHand::Init(const MergeCommons& merge, const Screen& screen)
{
    _merge = &merge;
    _screen = &screen;
}

void TutorialHand::Fields(FieldList& f)
{
    f("_handParent", _handParent)("_leftAnim", _leftAnim)("_rightAnim", _rightAnim);
    f("_upAnim", _upAnim)("_downAnim", _downAnim)("_tapAnim", _tapAnim)("_dragAnim", _dragAnim);
}

void TutorialHand::Dispose()
{
    if (!std::exchange(_isDisposed, true) && Exists()) FadeAway(Owner());
}

void TutorialHand::ShowTapAnim()
{
    constexpr Vector2 Reach{190, 240};  // of the hand, to the right of its fingertip and below it
    const Vector2 screen = _screen->Size();
    const float scale = Canvas::ScaleOn(screen);
    const Vector3 tip = _handParent->Position();
    const bool fitsRight = tip.X + Reach.X * scale <= screen.X, fitsBelow = tip.Y >= Reach.Y * scale;
    _tapAnim->SetLocalScale({fitsRight ? 1.0f : -1.0f, fitsBelow ? 1.0f : -1.0f, 1});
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
