#pragma once

namespace Core
{
class GridAnalyzer;
class GridData;
class LevelData;
struct PieceData;

enum class MatchRelation { Pieces, BoosterAndPiece, Boosters, PieceAndBlocker, PieceAndEmpty, NotMovable };
MatchRelation GetRelation(const PieceData* piece1, const PieceData* piece2);

// Builds the starting board.
namespace GridOrganizer
{
void GenerateGrid(const LevelData& levelData, GridData& grid, GridAnalyzer& gridAnalyzer);
}
}  // namespace Core
