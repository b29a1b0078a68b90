#pragma once
#include "Engine/Base/Vector2Int.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Motion/Tween.h"

// Small components that place things on screens of every shape.

enum class ActionType : uint8_t { MoveDown, ShrinkDown };
const NameTable& NamesOf(ActionType);

// Once, when it is made: away from the band that a notch takes at the top. SafeArea keeps clear of all sides for good.
class UISafeArea : public Component
{
public:
    float SafeAreaHeight() const { return _safeAreaHeight; }  // what it kept free, in pixels

    void Init(Screen& screen) { _screen = &screen; }
    void Created() override;
    void Fields(FieldList& f) override
    {
        f("_actionType", _actionType)("_rect", _rect)("_areaOffset", _areaOffset)("_recalculate", _recalculate);
    }

private:
    void Apply();
    Task<> ApplyAgain();

    ActionType _actionType = ActionType::MoveDown;
    Ref<Rectangle> _rect;  // none: its own
    float _areaOffset = 0, _safeAreaHeight = 0;
    bool _recalculate = false;  // once more, when there was nothing to keep free yet
    Screen* _screen = nullptr;
};

// Art that covers the whole canvas and keeps its proportions.
class UIComponentFitter : public Component
{
public:
    void FitUI();
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> FitAgain();

    Ref<Rectangle> _trans, _canvasRect;  // none: its own, and that of the canvas around it
    Vector2Int _rectOffset;
    Vector2 _orgSize{2048, 1024};  // its proportions
    bool _recalculate = false;
};

// Moves as another panel moves, faster or slower: scenery at another depth.
class ComponentFollower : public Component
{
public:
    void SetTarget(Rectangle& panel) { _panelRect = panel; }
    void Started() override { Begin().Forget(); }
    void LateUpdate() override;
    void Fields(FieldList& f) override { f("_panelRect", _panelRect)("_moveSpeed", _moveSpeed); }

private:
    Task<> Begin();

    Ref<Rectangle> _panelRect;
    float _moveSpeed = 1;
    Vector3 _lastPos;
    bool _inited = false;
};

// Gives another rectangle its own size.
class RedirectRectSize : public Component
{
public:
    void OnEnabled() override { Copy(); }
    void LateUpdate() override
    {
        if (_persistantCheck) Copy();
    }
    void Fields(FieldList& f) override { f("_targetRect", _targetRect)("_persistantCheck", _persistantCheck); }

private:
    void Copy();
    Ref<Rectangle> _targetRect;
    bool _persistantCheck = false;
};

// How a rectangle lies, to put it back later.
struct TransformInfo
{
    Vector2 AnchorMin, AnchorMax, AnchoredPosition, SizeDelta;
    Vector3 Scale;
    float Rotation = 0;  // degrees, in the world

    static TransformInfo Of(const Rectangle& rectangle);
    void ApplyTo(Rectangle& rectangle) const;
};

// The rectangle's distance from its anchors, sideways only.
Motion DOMoveX(Rectangle& rectangle, float endValue, double seconds, bool snapping = false, bool unscaled = false);

// Ends at the first frame in which it has gone, or is hidden or switched off.
Task<> WaitUntilDeactivation(Component& component);
