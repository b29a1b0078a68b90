#pragma once
namespace Core
{
class GridAnalyzer;
class GridData;
class LevelData;

// Builds the starting board.
namespace GridOrganizer
{
void GenerateGrid(const LevelData& levelData, GridData& grid, GridAnalyzer& gridAnalyzer);
}
}  // namespace Core
