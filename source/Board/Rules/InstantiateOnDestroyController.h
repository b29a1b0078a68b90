#pragma once
#include "Board/Grid/GridData.h"

namespace Core
{
// What removed pieces leave behind. It comes onto the board at once, inside the removal that caused it.
class InstantiateOnDestroyController
{
public:
    InstantiateOnDestroyController(GridData& grid, LogicRandom& random, PieceDestroyer& destroyer,
        const ItemsDataCollection& items, GoalTracker& goals, LockedPiecesLogic& lockedPiecesLogic,
        LockedPiecesInput& lockedPiecesInput);

    // An override names another kind to leave behind, or None for nothing.
    void InstantiateOnDestroy(std::optional<PieceId> overrideKind, Vector2Int index, PieceData& piece,
        DestroyChange& change, bool comingFromParent);

private:
    using Records = std::pmr::vector<NewPieceData>;
    struct Removal
    {
        PieceData& Piece;
        const InstantiateOnDestroyData* Rule;  // null for an override of a piece without one
        Vector2Int Index;
        DestroyChange& Change;
        Records& Created;
    };

    void InstantiateOnDestroyOverride(const Removal& removal, PieceId id);
    void InstantiateOnDestroyReal(const Removal& removal);
    void InstantiateOnDestroyFake(const Removal& removal);
    void InstantiateOnDestroyRandomPrioritize(const Removal& removal, PieceId id);
    void InstantiateOnDestroyTotalRandom(const Removal& removal, PieceId id);
    int InstantiateOnNormalPieces(const Removal& removal, int itemCount, GridData::CellList& normalCells);
    void InstantiateOnEmptyCells(const Removal& removal, PieceId id, int itemCount);

    bool InitOnDestroyHandler(const Removal& removal, Vector2Int index, bool random);  // one spawn; false: none
    bool CountSpawn(Vector2Int index);                                                 // false: they would never end
    DestroyChange* ClearLayer(DestroyChange& first, const Cell& cell, PieceLayer layer);
    PieceData* CreatePiece(
        const Removal& removal, PieceId id, Vector2Int index, std::span<const int> rootDamagers = {});
    static NewPieceData Describe(const Removal& removal, const PieceData& piece);

    GridData& _grid;
    LogicRandom& _random;
    PieceDestroyer& _destroyer;
    const ItemsDataCollection& _items;
    GoalTracker& _goals;
    LockedPiecesLogic& _lockedPiecesLogic;
    LockedPiecesInput& _lockedPiecesInput;
    int _nestedRemovals = 0;
    int _spawns = 0;  // since the outermost removal began
};
}  // namespace Core
