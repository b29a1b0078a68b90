#pragma once
#include "Board/Grid/CellSet.h"
#include "Board/Grid/PlaceSet.h"
#include "Board/Matching/GridAnalyzer.h"
#include "Board/Rules/BoosterLauncher.h"
#include "Board/Rules/FallMap.h"

namespace Core
{
// Settles the board after a move, one slice of time after the other: pieces fall by a cell, new ones come in at the
// top, boosters whose time has come go off, and matches of landed pieces are cleared, until nothing moves any more.
class GridMovement
{
public:
    GridMovement(GridAnalyzer& gridAnalyzer, PieceDestroyer& destroyLogic, LogicRandom& random,
        BoosterLauncher& boosterLauncher, GridData& gridData, LockedPiecesLogic& midAirPieces,
        LockedPiecesInput& lockedPiecesInput, ShapeDetector& shapeDetector);

    FillChange* Fill(Change* root, bool checkMatches, bool launchBoosters, bool isGameEnded);

    ShuffleChange* Shuffle(Change* root, bool powerUpUsed);  // null when no order of the pieces offers a move
    void ShuffleAndFill(Change* root, bool powerUpUsed, bool fill);

    void SetStartOfTurn();
    BackwardMoveChange* SetEndOfTurn();  // null when no piece wants to move back

private:
    bool LaunchReadyBoosters(Change* parent);
    void DropVertical(FillChange& fill);
    void DropDiagonal(FillChange& fill, bool leftToRight);
    bool DropDiagonalFrom(FillChange& fill, int column, int x, int y);
    void GeneratePieceAndDrop(FillChange& fill, bool isGameEnded);
    void Move(FillChange& fill, int from, int to);
    void NoteArrival(const PieceData& piece, int place);
    bool IsAboveCellsBlocked(int x, int y) const;
    int GetFirstRowInColumn(int column) const;

    bool CheckForMatches(FillChange& fill, bool scanAllGrid);
    void FindMatchesOfLandedPieces();
    void DestroyFakePiecesWithoutParent();
    void DestroyPiecesAtBottom();

    void MoveBack(BackwardMoveChange& change, Cell& from);
    int TryShuffle(ShuffleChange& shuffle);
    Cell* FindShufflePartner(int column, int row);

    GridAnalyzer& _gridAnalyzer;
    PieceDestroyer& _destroyLogic;
    LogicRandom& _random;
    BoosterLauncher& _boosterLauncher;
    GridData& _gridData;
    LockedPiecesLogic& _midAirPieces;  // moved or spawned in the current step
    LockedPiecesInput& _lockedPiecesInput;
    ShapeDetector& _shapeDetector;

    static constexpr size_t MostMovedPieces = 400;  // in a usual fill; in a greater one the sets below grow
    PlaceSet _allMovedPieces{MostMovedPieces};      // in the current fill, not yet examined for matches
    FallMap _falls;
    std::vector<int> _openColumns;
    std::vector<char> _movedColumns;  // in the current step
    int _generatedCount = 0;          // in the current fill
    int _launches = 0;

    CellSet _taken;
    PlaceSet _handled{MostMovedPieces};
    std::vector<GridAnalyzer::Shape> _shapes;
    ChangeList _destroyed;
    BoosterLauncher::Pieces _ready;
    std::vector<std::pair<Cell*, Cell*>> _swaps;
};
}  // namespace Core
