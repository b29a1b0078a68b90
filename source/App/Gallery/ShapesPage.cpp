#include "App/Gallery/ShapesPage.h"
#include "App/Gallery/Parts/Lists/ItemBoard.h"
#include "App/Gallery/Parts/Pieces/CachedRecipes.h"
#include "Board/Matching/ShapeDetector.h"
#include "Engine/Data/Assets.h"
#include "Engine/Interface/Rectangle.h"
#include "Engine/Scene/Template.h"
#include <deque>

namespace
{
// The pieces of a recipe, with its anchor in the given cell.
struct Drawn
{
    Drawn(const Core::ShapeRecipe& recipe, Vector2Int anchor)
    {
        Add(anchor);
        for (Vector2Int cell : recipe.Coordinates) Add(anchor + cell);
    }
    void Add(Vector2Int cell)
    {
        Pieces.emplace_back().Coord = cell;
        Group.Pieces.push_back(&Pieces.back());
    }
    std::deque<Core::PieceData> Pieces;
    Core::MatchingPieces Group;
};
}  // namespace

void ShapesPage::Started()
{
    const auto recipes = Owner().In().Get<Assets>().Load<Core::ItemsData>("board/recipes");
    Core::ShapeDetector detector(*recipes);
    Core::CachedRecipes known;
    Core::Shapes last = Core::Shapes::None;
    for (const Core::ShapeRecipe& recipe : recipes->ShapeRecipes)
    {
        if (std::exchange(last, recipe.Type) == recipe.Type) continue;
        const Drawn learned(recipe, {4, 4}), met(recipe, {9, 12});
        known.AddData(learned.Group, detector.DetectShape(learned.Group).get());
        std::optional<Core::DetectedShape> shape;
        if (known.GetShapeForMatch(met.Group, shape) && shape) Draw(*shape, Core::CachedRecipes::GetOffset(met.Group));
    }
    _board->RefreshItems();
}

void ShapesPage::Draw(const Core::DetectedShape& shape, Vector2Int corner)
{
    constexpr float Cell = 44;
    Vector2Int last = corner;
    for (const Core::PieceData* piece : shape.Pieces)
        last = {std::max(last.X, piece->Coord.X), std::max(last.Y, piece->Coord.Y)};
    const Vector2 middle{float(corner.X + last.X) / 2, float(corner.Y + last.Y) / 2};

    SceneObject& card = *_board->AddItem();
    const auto gem = Owner().In().Get<Assets>().Load<Template>("gallery/sample-gem");
    for (const Core::PieceData* piece : shape.Pieces)
        gem->Copy(Owner().In(), card)
            .Get<Rectangle>()
            .SetAnchoredPosition(
                {Cell * (float(piece->Coord.X) - middle.X), Cell * (middle.Y - float(piece->Coord.Y))});
}

void ShapesPage::Fields(FieldList& f) { f.FIELDS(_board); }
