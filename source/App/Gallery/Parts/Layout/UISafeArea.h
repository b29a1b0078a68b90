#pragma once
#include "Engine/Interface/Rectangle.h"
#include "Engine/Tasks/Loop.h"

class Screen;

enum class ActionType : uint8_t { MoveDown, ShrinkDown };
const NameTable& NamesOf(ActionType);

// Moves a rectangle below the notch at the top of the screen, once, when it is made. SafeArea keeps one clear of all
// sides for good.
class UISafeArea : public Component
{
public:
    float SafeAreaHeight() const { return _safeAreaHeight; }  // what it kept free, in pixels

    void Created() override;
    void Fields(FieldList& f) override { f.FIELDS(_actionType, _rect, _areaOffset, _recalculate); }

private:
    void Apply();
    Task<> ApplyAgain();

    ActionType _actionType = ActionType::MoveDown;
    Ref<Rectangle> _rect;  // none: its own
    float _areaOffset = 0, _safeAreaHeight = 0;
    bool _recalculate = false;  // once more, when there was nothing to keep free yet
    Service<Screen> _screen;
};
