#pragma once
#include "Common/Dialogs/Spawnable.h"
#include "Common/Tutorial/MergeCommons.h"
#include "Engine/Motion/Timeline.h"

class Screen;

// A hand that shows a gesture over and over. Places are pixels of the screen; its owner asks for one gesture.
class TutorialHand : public MonoSpawnableAsync<TutorialHand>
{
public:
    void PlaceAt(Vector3 position) { _handParent->SetPosition(position); }

    void ShowLeftAnim() { _leftAnim->SetActive(true); }
    void ShowRightAnim() { _rightAnim->SetActive(true); }
    void ShowUpAnim() { _upAnim->SetActive(true); }
    void ShowDownAnim() { _downAnim->SetActive(true); }
    void ShowTapAnim();               // where it stands; from the side on which the screen has room for it
    void TapCornerOf(Bounds pixels);  // so that no word under the hand is hidden
    // From where it stands; it keeps out of the way while a finger lies on the merge board.
    void ShowDragAnim(Vector3 destPos, CancelToken until = {}) { RunDragAnim(destPos, std::move(until)).Forget(); }
    void CancelLastAnim();
    void Dispose() override;

    void Fields(FieldList& f) override;

private:
    Vector2 Size() const;                     // in pixels
    Vector2 SideWithRoom(Vector2 tip) const;  // 1 to the right of its fingertip and below it, else -1
    void TapFrom(Vector2 side);
    Task<> RunDragAnim(Vector3 destPos, CancelToken until);
    Task<> PlayDragAnimInternal(Vector3 destPos, Vector3 startPos, CancelToken until);

    Ref<SceneObject> _handParent;
    Ref<SceneObject> _leftAnim, _rightAnim, _upAnim, _downAnim, _tapAnim, _dragAnim;  // each plays while it is shown
    Service<const MergeCommons> _merge;
    Service<const Screen> _screen;
    CancelSource _lastAnim;
    bool _isDisposed = false;
};
