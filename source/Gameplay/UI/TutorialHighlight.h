#pragma once
#include "Engine/Data/Assets.h"
#include "Engine/Interface/Overlay.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Services/Topic.h"

// Darkens the screen but for some holes. A touch on the dark, or the back key, ends it.
class TutorialHighlight : public Component, public IPointerClick
{
public:
    struct Disposed
    {};
    Topic<Disposed> OnDisposed;

    void SetSkippable(bool skippable) { _isSkippable = skippable; }
    void UnmaskOn(Rectangle& target, bool raycastTarget);  // raycastTarget: the hole catches touches like the dark
    void UnmaskOn(Bounds pixels, bool raycastTarget);
    void Dispose();

    void Init(Pointer& pointer) { _pointer = &pointer; }
    void Created() override;
    void Update() override
    {
        if (_isSkippable && _pointer->BackPressed()) Dispose();
    }
    void PointerClick(PointerEvent&) override;
    void Fields(FieldList& f) override { f("Skippable", _isSkippable)("HoleShape", _holeShape); }

private:
    Pointer* _pointer = nullptr;
    PictureRef _holeShape;                                          // none: a rectangle
    static constexpr double FadeTime = 0.15, DoubleTapTime = 0.35;  // seconds
    double _shownAt = 0;
    bool _isSkippable = true, _isDisposed = false;
};
