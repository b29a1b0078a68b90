#pragma once
#include "Gameplay/Core/GridData.h"

namespace Core
{
struct HintCoordinate;

class GridAnalyzer
{
public:
    bool IsThereValidMatchAround(GridData& grid, PieceData& piece, bool isGridGeneration);
    static bool IsBoosterInGrid(const GridCells& grid);
    bool IsMatchPossible(GridData& grid);
    bool IsGridLocked(GridData& grid) { return !IsBoosterInGrid(grid) && !IsMatchPossible(grid); }
    void GetHint(GridData& grid, std::vector<HintCoordinate>& output);
};
}  // namespace Core
