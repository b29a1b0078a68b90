#pragma once
#include "Board/Grid/LockedPieces.h"
#include "Board/Rules/BoosterLauncherPropellerHandler.h"
#include "Board/Rules/GridController.h"
#include "Board/Rules/GridMovement.h"
#include "Board/Rules/MatchThreeLogic.h"

namespace Core
{
// The authored data that all levels share.
struct Catalogues
{
    const ItemsDataCollection& Pieces;
    const ItemsData& Items;
    const ItemsCollection& Shown;
    const IdPrioritizingData& Priorities;
};

// The board engine of one level, put together. It needs neither a scene nor a frame loop.
class LevelModel
{
public:
    // Makes the rules of another kind of board.
    using MakeRules = std::function<std::unique_ptr<IGridLogic>(LevelModel&)>;

    LevelModel(const LevelData& level, const Catalogues& catalogues, int seed, Topic<OnRandomSeedUpdated>& seeded,
        InstanceNumbers& numbers, IProgressionData& progression, const MakeRules& makeRules = {});

    LogicRandom Random;
    LockedPiecesInput InputLocks;
    LockedPiecesLogic LogicLocks;
    GoalTracker Goals;
    GridData Grid;
    ShapeDetector Shapes;
    GridAnalyzer Analyzer;
    PieceDestroyer Destroyer;
    BoosterLauncherPropellerHandler Propellers;
    BoosterLauncher Launcher;
    GridMovement Movement;
    std::unique_ptr<IGridLogic> Rules;
    GridController Controller;
};
}  // namespace Core
