#pragma once
#include "Gameplay/Core/CellSet.h"
#include "Gameplay/Core/GridData.h"
#include "Gameplay/Core/HintCoordinate.h"
#include "Gameplay/Core/ShapeDetector.h"

namespace Core
{
class IGridLogic;

// Finds the matches that are there, and those that one swap would make.
class GridAnalyzer
{
public:
    using Group = Recycled<MatchingPieces>::Handle; // null for none
    using Shape = ShapeDetector::Shape;

    GridAnalyzer(ShapeDetector& shapeDetector, const ItemsData& itemsData, const LockedPiecesLogic& lockedPieces);
    void Init(const IGridLogic& gridLogic) { _gridLogic = &gridLogic; }

    // Matches. Checked cells are left out, and those found join them; not the piece's own.
    Group GetMatchingPiecesAround(GridData& grid, PieceData& piece, CellSet* checkedCells, bool isGridGeneration);
    Shape GetValidMatchAroundPiece(GridData& grid, PieceData& piece, CellSet* checkedCells, bool isGridGeneration);
    bool IsThereValidMatchAround(GridData& grid, PieceData& piece, bool isGridGeneration);
    void FindAllValidMatches(GridData& grid, std::vector<Shape>& output);
    static bool IsInRow(std::span<PieceData* const> pieces);

    // Possible moves
    Shape GetPossibleMatchWithSwap(GridData& grid, Vector2Int fingerCell, Vector2Int other);
    void GetPossibleMatchesWithPiece(GridData& grid, PieceData& piece, std::vector<Shape>& output);
    static bool IsShapeValid(const GridCells& grid, const DetectedShape& shape);
    static bool IsBoosterInGrid(const GridCells& grid);         // a disco alone does not count
    bool IsMatchPossible(GridData& grid);
    bool IsGridLocked(GridData& grid) { return !IsBoosterInGrid(grid) && !IsMatchPossible(grid); }

    // Hints
    void GetHint(GridData& grid, std::vector<HintCoordinate>& output);
    void GetPossibleBoosterCombination(GridData& grid, PieceData& piece, std::vector<HintCoordinate>& output);
    std::optional<HintCoordinate> GetBoosterCombinationHint(GridData& grid, PieceData& piece, Vector2Int neighbor);

private:
    struct Search;
    void GetMatchingPiecesInDirection(const Search& search, Vector2Int cell, Vector2Int direction);

    ShapeDetector& _shapeDetector;
    const ItemsData& _itemsData;
    const LockedPiecesLogic& _lockedPieces;
    const IGridLogic* _gridLogic = nullptr;
    Recycled<MatchingPieces> _groups;
    CellSet _ownCells, _scanCells;                  // of a single search, of a scan of the board
    std::vector<Group> _foundGroups;
    std::vector<Shape> _foundShapes;
};
}  // namespace Core
