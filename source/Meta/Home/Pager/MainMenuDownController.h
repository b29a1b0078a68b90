#pragma once
#include "Engine/Interface/Rectangle.h"

// Moves a layer of a page at a speed of its own while the pager slides, so that it seems to lie further away.
class MainMenuDownController : public Component
{
public:
    void LateUpdate() override;
    void Fields(FieldList& f) override { f.FIELDS(_moveSpeed); }

private:
    float _moveSpeed = 0;  // its share of the page's way, on top of moving with it
    float _shift = 0;
};
