#pragma once
#include "Engine/Base/Vector2Int.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Tasks/Loop.h"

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
