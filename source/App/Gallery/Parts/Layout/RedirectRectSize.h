#pragma once
#include "Engine/Interface/Rectangle.h"

// Gives another rectangle its own size.
class RedirectRectSize : public Component
{
public:
    void OnEnabled() override { Copy(); }
    void LateUpdate() override
    {
        if (_persistantCheck) Copy();
    }
    void Fields(FieldList& f) override { f.FIELDS(_targetRect, _persistantCheck); }

private:
    void Copy();
    Ref<Rectangle> _targetRect;
    bool _persistantCheck = false;
};
