#include "Gameplay/Merge/Rules/MergeBoardTexts.h"
#include <algorithm>

namespace MergeBoardTexts
{
std::vector<std::string> Write(const Core::GridCells& board)
{
    std::vector<std::string> texts(size_t(board.Width * board.Height), Empty);
    for (const Core::Cell& cell : board.GetCells())
        if (const Core::PieceData* piece = cell.GetPiece(Core::PieceLayer::Middleground))
            texts[size_t(cell.Coord.Y * board.Width + cell.Coord.X)] = NameOf(piece->Id);
    return texts;
}

static bool IsItem(const std::string& text, const Core::ItemsData& recipes)
{
    return std::ranges::any_of(recipes.CombinationRecipes, [&](const Core::CombinationRecipe& recipe) {
        return text == NameOf(recipe.FirstItem) || text == NameOf(recipe.SecondItem) || text == NameOf(recipe.Result);
    });
}

static std::string ReadCell(const std::string& text, Vector2Int at, const Core::ItemsData& recipes, const Tiles& tiles)
{
    auto isAmong = [&](const std::vector<Vector2Int>& cells) { return std::ranges::find(cells, at) != cells.end(); };
    if (isAmong(tiles.Locked)) return Locked;
    if (text == Locked) return tiles.Locked.empty() || isAmong(tiles.Opened) ? Empty : Locked;
    return IsItem(text, recipes) ? text : Empty;
}

std::vector<std::string> Read(std::span<const std::string> saved, const Core::LevelData& level,
    const Core::ItemsData& recipes, const Tiles& tiles)
{
    std::vector<std::string> texts;
    for (int y = 0; y < level.Height; ++y)
        for (int x = 0; x < level.Width; ++x)
        {
            const Core::GridInitData& authored = *level.GetCell({x, y});
            const std::string own = NameOf(authored.Middle);
            const size_t index = texts.size();
            if (authored.IsNull()) texts.push_back(own);
            else texts.push_back(ReadCell(index < saved.size() ? saved[index] : own, {x, y}, recipes, tiles));
        }
    return texts;
}
}  // namespace MergeBoardTexts
