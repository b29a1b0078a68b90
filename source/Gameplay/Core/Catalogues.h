#pragma once
#include "Gameplay/Core/PieceData.h"
#include "Gameplay/Core/Shapes.h"
#include <map>

namespace Core
{
// The templates of all kinds.
class ItemsDataCollection
{
public:
    const PieceTemplate* GetPieceData(PieceId id);              // null when there is none
    const PieceTemplate* GetPieceData(GridCellType cellType);
    bool IsSamePieceId(PieceId id, PieceId target) const;
    const std::vector<PieceId>* SpawnableByOthers(PieceId target) const;       // kinds that turn into it
};

// The kinds that can be shown.
class ItemsCollection
{
public:
    bool Contains(PieceId id) const;
};

struct CombinationRecipe
{
    PieceId FirstItem{}, SecondItem{}, Result{};
    bool IsMatchFor(PieceId p1, PieceId p2) const
    {
        return (p1 == FirstItem && p2 == SecondItem) || (p1 == SecondItem && p2 == FirstItem);
    }
};

struct ShapeRecipe
{
    Shapes Type{};
    std::vector<Vector2Int> Coordinates;            // of the other cells, from the anchor
};

class ItemsData
{
public:
    std::map<Shapes, PieceId> BoosterShapePrefabs;
    std::vector<CombinationRecipe> CombinationRecipes;
    std::vector<ShapeRecipe> ShapeRecipes;          // the first that fits wins
};
}  // namespace Core
