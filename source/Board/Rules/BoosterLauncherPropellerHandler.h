/*
 * Declares the search for a propeller's target: one public call runs the choices in turn, and the
 * private steps pass a fallback cell along.
 */
#pragma once
#include "Board/Rules/PieceDestroyer.h"
#include "Board/Rules/TargetAI.h"

namespace Core
{
// Chooses where a propeller flies: the best-scoring cell, else a goal, a bee nest, any piece at all.
class BoosterLauncherPropellerHandler
{
public:
    BoosterLauncherPropellerHandler(GridData& gridData, const GoalTracker& goalTracker, const LevelData& levelData,
        LogicRandom& random, const LockedPiecesLogic& lockedPieces, const ItemsDataCollection& itemsDataCollection,
        PieceDestroyer& destroyer);

    // Null or an empty cell comes back when the board holds no piece, so check the result before
    // use.
    Cell* FindSmartTarget(PieceId boosterId);

private:
    Cell* FindSpecialTarget(PieceId boosterId);
    // Gives the fallback back unchanged when no goal offers a cell.
    Cell* FindGoalTarget(PieceId boosterId, Cell* fallback);
    Cell* GetTargetCellById(PieceId boosterId, PieceId target, Cell* fallback);
    bool HoldsTarget(const Cell& cell, PieceId target, const Hit& hit);
    Cell* Draw(const std::vector<Cell*>& cells);

    GridData& _gridData;
    const GoalTracker& _goalTracker;
    const LevelData& _levelData;
    LogicRandom& _random;
    const ItemsDataCollection& _itemsDataCollection;
    PieceDestroyer& _destroyer;
    TargetAI _targetAI;
    // Both lists are scratch space of one search, kept to reuse their memory.
    std::vector<PieceId> _goals;
    std::vector<Cell*> _candidates;
};
}  // namespace Core
