#pragma once
#include "Board/Grid/GridData.h"

namespace Core
{
// Scores the board against the open goals and names the cell that a propeller should fly to. Ties are drawn from the
// level's generator: how many draws there are, and in which order, decides every later random choice of the move.
class TargetAI
{
public:
    TargetAI(
        GridData& gridData, const GoalTracker& goalTracker, LogicRandom& random, const LockedPiecesLogic& lockedPieces);

    Vector2Int SinglePropeller();
    Vector2Int BombPropeller();
    Vector2Int HorizontalRocketPropeller();
    Vector2Int VerticalRocketPropeller();
    Vector2Int TotalRandomTarget();

private:
    using Cells = std::vector<Vector2Int>;

    void RefillActiveGoals();
    bool TryGetCellsWithTargetID(PieceId activeGoal, Vector2Int& target);
    void GetGridValue(std::vector<int>& scores);  // of every cell, for all open goals
    int TestBomb(const std::vector<int>& scores, Vector2Int centre) const;
    Vector2Int GetGridValueHorizontal();  // a cell of the best row
    Vector2Int GetGridValueVertical();    // a cell of the best column
    int GetCellValue(PieceId activeGoal, const Cell& cell);

    static bool IsOpen(const Cell& cell);
    bool MayHoldGoal(const Cell& cell) const;
    template <class At> Vector2Int DrawOpenCell(int length, At at);
    bool IsFree(const Cell& cell) const;
    const Cell* FindFreeCellBelow(Vector2Int coord) const;
    const PieceData* FindGoalPiece(const Cell& cell, PieceId goal) const;
    int& ScoreOf(std::vector<int>& scores, Vector2Int coord) const;
    Vector2Int Draw(const Cells& cells);

    GridData& _gridData;
    const GoalTracker& _goalTracker;
    LogicRandom& _random;
    const LockedPiecesLogic& _lockedPieces;
    std::vector<PieceId> _activeGoals;
    std::vector<int> _scores;
    std::vector<PieceInstanceId> _alreadyCounted;  // owners that scored in the current line
    Cells _best;
};
}  // namespace Core
