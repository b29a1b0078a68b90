#include "Gameplay/Merge/Rules/MergeCatalogue.h"
#include "Common/Progress/Area.h"
#include "Common/Progress/AreasCollection.h"
#include "Engine/Data/Assets.h"
#include "Gameplay/Merge/MergePrizes.h"
#include <algorithm>

void MergeGameplayData::Fields(FieldList& f) { f.FIELDS(LevelData, GridYOffset, TileNormalBG, Floor); }

void MergeCatalogue::Fields(FieldList& f) { f.FIELDS(Recipes, Episodes); }

namespace
{
using MergeFaults = std::vector<std::string>;

void CheckChain(const Area& episode, const Core::ItemsData& recipes, const MergePrizes& prizes, MergeFaults& faults)
{
    for (size_t i = 1; i < episode.MergeDataList.size(); ++i)
    {
        const std::string &source = episode.MergeDataList[i - 1].Id, &item = episode.MergeDataList[i].Id;
        const Core::PieceId kind = Core::ToPieceId(source);
        const auto recipe = std::ranges::find_if(
            recipes.CombinationRecipes, [&](const Core::CombinationRecipe& one) { return one.IsMatchFor(kind, kind); });
        if (recipe == recipes.CombinationRecipes.end() || NameOf(recipe->Result) != item)
            faults.push_back(Format("merge-board/recipes.json: two {0} must make {1}", source, item));
        if (const PieceMergePrize* prize = prizes.Item(item); !prize || prize->Prizes.empty())
            faults.push_back(Format("merge-board/prizes.json: {0} needs a prize, or it is never unlocked", item));
    }
}

void CheckNeverEnds(const Core::LevelData& level, const std::string& file, MergeFaults& faults)
{
    constexpr int LeastMoves = 100'000;
    if (level.MoveCount() < LeastMoves)
        faults.push_back(Format("{0}: MoveCount must be at least {1}, or the board ends", file, LeastMoves));
    if (std::ranges::none_of(level.Goals, &Core::LevelGoalData::Incremental))
        faults.push_back(file + ": one goal must be Incremental, or the board counts as won");
}

void CheckLockedTiles(const Area& episode, const Core::LevelData& level, const std::string& file, MergeFaults& faults)
{
    const std::vector<Vector2Int> tiles = episode.GetLockedTiles(0, 0);
    for (Vector2Int tile : tiles)
        if (const auto* cell = level.GetCell(tile); !cell || cell->Middle != Core::GridCellType::BlockMid)
            faults.push_back(Format("{0}: a prize opens {1}, which is no BlockMid", file, tile.ToString()));
    for (int x = 0; x < level.Width; ++x)
        for (int y = 0; y < level.Height; ++y)
            if (const Vector2Int at{x, y}; level.GetCell(at)->Middle == Core::GridCellType::BlockMid &&
                                           std::ranges::find(tiles, at) == tiles.end())
                faults.push_back(Format("{0}: no prize opens the BlockMid at {1}", file, at.ToString()));
}
}  // namespace

std::vector<std::string> MergeCatalogue::FindFaults(const AreasCollection& areas, const MergePrizes& prizes) const
{
    if (!Recipes) return {Format("{0}.json: Recipes is missing", Address)};
    MergeFaults faults;
    for (const Area& episode : areas.AreaList())
    {
        if (episode.ComingSoon) continue;
        CheckChain(episode, *Recipes, prizes, faults);
        const auto board = Episodes.find(episode.Id);
        if (board == Episodes.end() || !board->second.LevelData)
        {
            faults.push_back(Format("{0}.json: {1} has no board", Address, episode.Id));
            continue;
        }
        const std::string file = Format("{0}.json, the LevelData of {1}", Address, episode.Id);
        CheckNeverEnds(*board->second.LevelData, file, faults);
        CheckLockedTiles(episode, *board->second.LevelData, file, faults);
    }
    return faults;
}
