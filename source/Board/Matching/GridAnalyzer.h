#pragma once
#include "Board/Grid/GridData.h"
#include "Board/Matching/HintCoordinate.h"
#include "Board/Matching/MatchMap.h"
#include "Board/Matching/ShapeDetector.h"

namespace Core
{
class IGridLogic;

// Finds the matches that are there, and those that one swap would make.
class GridAnalyzer
{
public:
    using Group = MatchingPieces*;  // null for none; good until the next one is asked for
    using Shape = ShapeDetector::Shape;

    GridAnalyzer(ShapeDetector& shapeDetector, const ItemsData& itemsData, const LockedPiecesLogic& lockedPieces);
    void Init(const IGridLogic& gridLogic) { _gridLogic = &gridLogic; }

    // Matches. Between BeginSearch and the last group the board stays as it is; a cell found once is left out later on.
    void BeginSearch(GridData& grid, bool isGridGeneration = false);
    bool MayFindShape() const;  // false: no group of this search has one
    Group GetMatchingPiecesAround(GridData& grid, PieceData& piece);
    void ReopenBeside(const DetectedShape& shape);  // the rest of its group, which may hold another shape
    Shape GetValidMatchAroundPiece(GridData& grid, PieceData& piece, bool isGridGeneration = false);
    std::pair<Shape, Shape> GetValidMatchesAround(GridData& grid, PieceData& piece1, PieceData& piece2);
    bool IsThereValidMatchAround(GridData& grid, PieceData& piece, bool isGridGeneration);
    void FindAllValidMatches(GridData& grid, std::vector<Shape>& output);

    // Possible moves
    void GetPossibleMatchesWithPiece(GridData& grid, PieceData& piece, std::vector<Shape>& output);
    static bool IsShapeValid(const GridCells& grid, const DetectedShape& shape);
    static bool IsBoosterInGrid(const GridCells& grid);  // a disco alone does not count
    bool IsMatchPossible(GridData& grid);
    bool IsGridLocked(GridData& grid) { return !IsBoosterInGrid(grid) && !IsMatchPossible(grid); }

    // Hints
    void GetHint(GridData& grid, std::vector<HintCoordinate>& output);
    void GetPossibleBoosterCombination(GridData& grid, PieceData& piece, std::vector<HintCoordinate>& output);
    std::optional<HintCoordinate> GetBoosterCombinationHint(GridData& grid, PieceData& piece, Vector2Int neighbor);

private:
    // These two functions need the map of trials drawn as the board stands.
    void TrySwaps(GridData& grid, PieceData& piece, std::vector<Shape>& output);
    Shape GetPossibleMatchWithSwap(GridData& grid, Vector2Int fingerCell, Vector2Int other);

    ShapeDetector& _shapeDetector;
    const ItemsData& _itemsData;
    const LockedPiecesLogic& _lockedPieces;
    const IGridLogic* _gridLogic = nullptr;
    MatchingPieces _group;
    MatchMap _map;     // of the search at hand
    MatchMap _trials;  // for trial swaps
    std::vector<Shape> _foundShapes;
};
}  // namespace Core
