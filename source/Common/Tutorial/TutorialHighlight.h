#pragma once
#include "Common/Dialogs/Spawnable.h"
#include "Common/Tutorial/HoleFrames.h"
#include "Engine/Draw/Sprite.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/Overlay.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Services/Topic.h"

// Darkens the screen but for holes over what the player shall look at or touch. While it is skippable, a touch on the
// dark or the back key ends it.
class TutorialHighlight : public MonoSpawnableAsync<TutorialHighlight>, public IPointerClick
{
public:
    static constexpr float CellOffset = 52;  // for holes over the cells of a board

    // One hole. It moves with its target.
    class Handle
    {
    public:
        Handle(TutorialHighlight& of, int number) : _of(of), _number(number) {}
        void StopFollowing() const;
        void Dispose() const;

    private:
        Ref<TutorialHighlight> _of;
        int _number;
    };

    // raycastTarget: the hole catches touches as the dark does; else they reach what lies beneath.
    Handle UnmaskOn(Image& target, bool raycastTarget);              // in its picture's shape, as far as that is filled
    Handle UnmaskOn(Rectangle& target, bool raycastTarget = false);  // with round corners
    Handle UnmaskAround(Rectangle& target, const Bounds& inside, bool raycastTarget);
    Handle UnmaskFramed(Rectangle& target, bool raycastTarget);         // to its very edge, for one that others touch
    Handle UnmaskOn(Sprite& target, float offset, bool raycastTarget);  // half the offset on each side is a frame
    Handle UnmaskOnOtherCanvas(Image& target, float offset, bool raycastTarget);  // larger by the offset
    void DisposeAllHandles();

    void SetSkippable(bool skippable) { _isSkippable = skippable; }
    void SetCanvasSetting(const Canvas& canvas);  // takes that canvas's settings, and draws over its dialogs
    void SetWorldCamera(Camera& camera);          // draws it among the world's sprites, not over them
    void SetRenderOrder(const std::string& layer, int order);

    struct Disposed
    {};
    Topic<Disposed> OnDisposed;
    void Dispose() override;
    static bool IsOpen(SceneTree& tree);  // anywhere

    void Created() override;
    void Update() override;
    void LateUpdate() override { PlaceHoles(); }
    void PointerClick(PointerEvent&) override;
    void Fields(FieldList& f) override;

private:
    struct Hole
    {
        Ref<SceneObject> Target;  // none: the hole does not move
        Bounds Inside;            // of the target
        OverlayHole Look;
        float FrameWidth = 0;
        int Number = 0;
    };
    Handle Cut(Hole hole);
    void PlaceHoles();

    Ref<HoleFrames> _frames;
    PictureRef _holeShape;  // over a plain rectangle
    float _holeMargin = 0;  // around it, in units
    bool _isSkippable = false;
    Service<Pointer> _pointer;
    std::vector<Hole> _holes;
    int _lastNumber = 0;
    bool _isDisposed = false;
};
