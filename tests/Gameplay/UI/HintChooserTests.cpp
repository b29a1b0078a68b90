#include "Board/Matching/DetectedShape.h"
#include "Gameplay/UI/Hints/HintChooser.h"
#include <gtest/gtest.h>

namespace
{
using Core::Shapes;

struct HintChoice : testing::Test
{
    Core::ItemsData Items = MakeItems();
    // Column 9 is blue, the rest red.
    HintChooser Chooser{Items, [](Vector2Int at) { return at.X == 9 ? Core::PieceId::Blue : Core::PieceId::Red; }, 1};

    static Core::ItemsData MakeItems()
    {
        Core::ItemsData items;
        for (Shapes shape : {Shapes::LShape, Shapes::Square, Shapes::Three}) items.ShapeRecipes.push_back({shape, {}});
        items.BoosterCreationValue = {{Shapes::LShape, 8}, {Shapes::Square, 10}, {Shapes::Three, 20}};
        return items;
    }
    static Core::HintCoordinate Hint(Shapes shape, Vector2Int moved, std::vector<Vector2Int> cells)
    {
        Core::HintCoordinate hint(moved, Core::DetectedShape(), Core::HintType::MatchPiece);
        hint.ShapeType = shape;
        hint.Coordinates = std::move(cells);
        return hint;
    }
};
}  // namespace

TEST_F(HintChoice, KeepsOneHintOfEachSwap)
{
    const auto row = Hint(Shapes::Three, {0, 0}, {{1, 0}, {2, 0}, {3, 0}});
    const auto column = Hint(Shapes::Three, {0, 0}, {{1, 0}, {1, 1}, {1, 2}});
    const auto square = Hint(Shapes::Square, {0, 0}, {{1, 0}, {2, 0}, {1, 1}, {2, 1}});
    const auto around = Hint(Shapes::LShape, {4, 0}, {{1, 0}, {2, 0}, {3, 0}, {3, 1}, {3, 2}});
    const auto elsewhere = Hint(Shapes::Three, {0, 5}, {{1, 5}, {2, 5}, {3, 5}});
    const std::pair<HintChooser::Hints, HintChooser::Hints> cases[]{
        {{row, square}, {square}},
        {{row, column}, {row}},
        {{row, around, elsewhere}, {around, elsewhere}},
    };
    for (auto [hints, kept] : cases)
    {
        Chooser.Prune(hints);
        EXPECT_TRUE(std::ranges::equal(
            hints, kept, {}, &Core::HintCoordinate::Coordinates, &Core::HintCoordinate::Coordinates));
    }
}

TEST_F(HintChoice, PrefersBoostersThenVarietyAndGoalsBeforeBoth)
{
    const HintChooser::Hints all{Hint(Shapes::Three, {9, 0}, {}), Hint(Shapes::LShape, {1, 0}, {}),
        Hint(Shapes::Square, {2, 0}, {}), Hint(Shapes::LShape, {3, 0}, {})};
    auto chosenColumn = [&](std::vector<Core::PieceId> goals) {
        HintChooser::Hints hints = all;
        return Chooser.GetBestHint(hints, goals).PieceToMove.X;
    };
    for (int i = 0, last = chosenColumn({}); i < 10; ++i)
    {
        const int now = chosenColumn({});
        EXPECT_EQ(now + std::exchange(last, now), 1 + 3);
    }
    EXPECT_EQ(chosenColumn({Core::PieceId::Blue}), 9);
}
