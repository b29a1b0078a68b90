#pragma once
#include "Board/Matching/DetectedShape.h"
#include "Engine/Base/Ref.h"
#include "Engine/Scene/Component.h"

class ItemBoard;

// The shapes that a match can have. Each is learned at one place of a board and known again at another.
class ShapesPage : public Component
{
public:
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void Draw(const Core::DetectedShape& shape, Vector2Int corner);
    Ref<ItemBoard> _board;
};
