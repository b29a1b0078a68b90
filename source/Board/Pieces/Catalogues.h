#pragma once
#include "Board/Matching/Shapes.h"
#include "Board/Pieces/PieceData.h"
#include <array>
#include <map>
#include <memory>

class FieldList;

namespace Core
{
// A template for each kind that has one.
struct PieceTemplates : std::array<std::unique_ptr<const PieceTemplate>, EnumLimit<PieceId>>
{};

class ItemsDataCollection
{
public:
    const PieceTemplate* GetPieceData(PieceId id) const;  // null when there is none
    const PieceTemplate* GetPieceData(GridCellType cellType) const;
    bool Contains(PieceId id) const { return bool(_pieces[size_t(id)]); }
    bool IsSamePieceId(PieceId id, PieceId target) const;                 // also when the kind turns into the target
    const std::vector<PieceId>* SpawnableByOthers(PieceId target) const;  // kinds that turn into it

    void Fields(FieldList& f);

private:
    PieceTemplates _pieces;
    std::map<PieceId, std::vector<PieceId>> _spawnableByOthers;
};

// The kinds that can be shown.
class ItemsCollection
{
public:
    virtual ~ItemsCollection() = default;
    virtual bool Contains(PieceId id) const = 0;
};

struct CombinationRecipe
{
    PieceId FirstItem{}, SecondItem{}, Result{};

    bool IsMatchFor(PieceId p1, PieceId p2) const
    {
        return (p1 == FirstItem && p2 == SecondItem) || (p1 == SecondItem && p2 == FirstItem);
    }
    void Fields(auto& f) { f("FirstItem", FirstItem)("SecondItem", SecondItem)("Result", Result); }
};

struct ShapeRecipe
{
    Shapes Type{};
    std::vector<Vector2Int> Coordinates;  // of the other cells, from the anchor

    ShapeRecipe Rotate90() const;
    ShapeRecipe Rotate180() const;
    ShapeRecipe Rotate270() const;
    std::string ToString() const;
};

enum class RotationType : uint8_t { None, EighteenHundred, Ninety };

// In order of preference: the first that fits wins.
struct ShapeRecipes : std::vector<ShapeRecipe>
{
    void Add(const ShapeRecipe& recipe, RotationType rotation);  // followed by its turned copies
};

class ItemsData
{
public:
    std::map<Shapes, PieceId> BoosterShapePrefabs;  // what a match of the shape makes
    std::vector<CombinationRecipe> CombinationRecipes;
    Core::ShapeRecipes ShapeRecipes;
    std::map<Shapes, int> BoosterCreationValue;  // for hints: the smallest is shown first
    std::map<PieceId, int> BoosterCombinationValue;

    void Fields(FieldList& f);
};
}  // namespace Core
