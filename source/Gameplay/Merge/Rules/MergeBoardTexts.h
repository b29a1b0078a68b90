#pragma once
#include "Board/Grid/GridCells.h"
#include "Board/Level/LevelData.h"
#include "Board/Pieces/Catalogues.h"

// A saved merge board is the name of what lies in each cell, row by row from the top left.
namespace MergeBoardTexts
{
inline constexpr char Empty[] = "Empty";
inline constexpr char Locked[] = "BlockMid";

struct Tiles  // those that the episode's prizes open
{
    std::vector<Vector2Int> Locked, Opened;
};

std::vector<std::string> Write(const Core::GridCells& board);

// The cell types to build the board from. Cells that were not saved are as authored, holes stay holes, and whatever no
// recipe names is left out.
std::vector<std::string> Read(std::span<const std::string> saved, const Core::LevelData& level,
    const Core::ItemsData& recipes, const Tiles& tiles);
}  // namespace MergeBoardTexts
