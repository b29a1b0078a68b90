/*
 * Builds random levels out of the kinds that the rules define and plays up to ten moves on each,
 * to see that strange combinations cause no faults. OddLevel draws the size, the cells, the links
 * between owners and children, and the goals; the test turns the result into a game and lets a
 * player choose the moves. Levels that cannot be built are skipped, but at least half of them must
 * be playable.
 */
#include "Board/Simulation/Player.h"
#include "Engine/Data/Assets.h"
#include <cstdlib>
#include <gtest/gtest.h>

using namespace Core;

namespace
{
// A level that no designer would draw: any piece anywhere, links between anything.
LevelData OddLevel(Random& random, const ItemsDataCollection& pieces)
{
    // The upper bound of Next is excluded, hence the + 1.
    LevelData level(random.Next(LevelData::MinSize, LevelData::MaxWidth + 1),
        random.Next(LevelData::MinSize, LevelData::MaxHeight + 1));
    std::map<PieceLayer, std::vector<GridCellType>> types;
    std::vector<PieceId> kinds;
    for (int id = 1; id < EnumLimit<PieceId>; ++id)
        if (pieces.Contains(PieceId(id)) && ToGridCellType(PieceId(id)) != GridCellType::None)
        {
            types[pieces.GetPieceData(PieceId(id))->Layer].push_back(ToGridCellType(PieceId(id)));
            kinds.push_back(PieceId(id));
        }

    std::vector<GridCellType> few;  // so that kinds meet their like
    for (int i = 0; i < 4; ++i) few.push_back(random.Choose(types[PieceLayer::Middleground]));
    auto maybe = [&](int percent, PieceLayer layer, GridCellType& slot) {
        if (random.Next(100) < percent && !types[layer].empty()) slot = random.Choose(types[layer]);
    };
    // A percentage from 1 to 25. With 20, draws below 20 take one of the few kinds, 20 to 29 clear
    // the cell, 30 and 31 make a dropping cell, 32 to 35 an empty one, and the rest leave the cell
    // as it was. Covers then come at 10 percent and owners at 3; below 6 there are no owners.
    int filled = random.Next(1, 26);
    for (auto& column : level.GridInit)
        for (GridInitData& cell : column)
        {
            int kind = random.Next(100);
            if (kind < filled) cell.Middle = random.Choose(few);
            else if (kind < 30) cell = {};
            else if (kind < 32) cell = {.Middle = GridCellType::DroppingCell};
            else if (kind < 36) cell.Middle = GridCellType::Empty;
            if (cell.IsNull()) continue;
            maybe(filled / 2, PieceLayer::Background, cell.Bottom);
            maybe(filled / 2, PieceLayer::Forground, cell.Top);
            maybe(filled / 6, PieceLayer::ParentBottom, cell.ParentBottom);
            maybe(filled / 6, PieceLayer::ParentMiddle, cell.ParentMiddle);
            maybe(filled / 6, PieceLayer::ParentTop, cell.ParentTop);
        }
    // Braces evaluate from left to right, so x is drawn before y and a seed gives the same level
    // with any compiler.
    auto place = [&] { return Vector2Int{random.Next(level.Width), random.Next(level.Height)}; };
    // Up to seven tries. The parent is a kind that really stands in the drawn cell, and a try on a
    // cell without one adds no link; the children's corners may be anywhere, in either order.
    for (int i = random.Next(8); i > 0; --i)
    {
        NewPieceChildData link;
        link.Type = ChildType(random.Next(3));
        link.ParentIndex = place();
        const GridInitData& cell = *level.GetCell(link.ParentIndex);
        std::vector<GridCellType> there = cell.Types();
        if (there.empty()) continue;
        link.ParentId = ToPieceId(random.Choose(there));
        link.ChildLayer = PieceLayer(random.Next(1, 8));
        link.ChildrenCoord = {place(), place()};
        link.Health = random.Next(5);
        link.Order = random.Next(4);
        level.NewChildData.push_back(link);
    }
    for (int i = random.Next(5); i > 0; --i)
        level.Goals.push_back({random.Choose(kinds), random.Next(1, 20), random.Next(5) == 0, random.Next(4) == 0});
    level.RandomGoalAcquisition = random.NextBool();
    level.SetMoveCount(15);
    return level;
}
}  // namespace

// More of them: ODD_LEVELS=3000 ./build/dev/Board.Simulation.Tests --gtest_filter=OddLevels*
TEST(OddLevels, EndWithoutHarm)
{
    Files place("", "assets");
    Assets source(place);
    BoardAssets assets(source);
    // One generator with a fixed seed runs through all the levels, so a longer run begins with the
    // same levels as a short one.
    Random random(1);
    const char* count = std::getenv("ODD_LEVELS");
    const int levels = count ? std::atoi(count) : 30;
    int played = 0;
    for (int i = 0; i < levels; ++i)
    {
        LevelData level = OddLevel(random, *assets.Pieces);
        std::unique_ptr<SimulatedGame> game;
        // Only the building may throw. An exception during the moves below is not caught here and
        // fails the test.
        try
        {
            game = std::make_unique<SimulatedGame>(level, assets, i);
        }
        catch (const std::exception&)  // large pieces over the edge or over others
        {
            continue;
        }

        Player player(i % 2 ? Player::Style::Random : Player::Style::Hint, assets, i);
        for (int move = 0; move < 10 && !game->IsEnded(); ++move) game->Do(player.Next(game->Model));
        if (game->IsWon())
        {
            game->Do({.What = Command::Kind::Consume});
            game->Do({.What = Command::Kind::End});
        }
        EXPECT_EQ(game->Faults, 0) << "level " << i;
        ++played;
    }
    EXPECT_GE(played, levels / 2) << "too few of the levels could be built";
}
