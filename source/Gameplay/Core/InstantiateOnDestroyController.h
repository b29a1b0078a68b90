#pragma once
#include "Gameplay/Core/GridData.h"

namespace Core
{
// What removed pieces leave behind.
class InstantiateOnDestroyController
{
public:
    InstantiateOnDestroyController(GridData& grid, LogicRandom& random, PieceDestroyer& destroyer, ItemsDataCollection& items,
        GoalTracker& goals, LockedPiecesLogic& lockedPiecesLogic, LockedPiecesInput& lockedPiecesInput);

    void InstantiateOnDestroy(std::optional<PieceId> overrideKind, Vector2Int index, PieceData& piece, DestroyChange& change, bool commingFromParent);
};
}  // namespace Core
