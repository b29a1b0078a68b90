#pragma once
#include "Gameplay/Core/Catalogues.h"
#include "Gameplay/Core/DetectedShape.h"
#include "Gameplay/Core/MatchingPieces.h"
#include "Gameplay/Core/Recycled.h"

namespace Core
{
// Names the shape of a group of like pieces. The first recipe that fits wins.
class ShapeDetector
{
public:
    using Shape = Recycled<DetectedShape>::Handle;  // null for none

    explicit ShapeDetector(const ItemsData& itemsData) : _itemsData(itemsData) {}

    // Around the selected piece alone when there is one, else around each piece in turn.
    Shape DetectShape(const MatchingPieces& group);
    Shape NewShape() { return _shapes.Take(); }

private:
    Shape MakeShape(PieceData& anchor, const MatchingPieces& group, const ShapeRecipe& recipe);

    const ItemsData& _itemsData;
    Recycled<DetectedShape> _shapes;
};
}  // namespace Core
