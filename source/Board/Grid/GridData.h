#pragma once
#include "Board/Changes/Changes.h"
#include "Board/Grid/GridSnapshot.h"
#include "Board/Matching/Shapes.h"
#include "Board/Utility/LogicRandom.h"
#include <bitset>

namespace Core
{
class GoalTracker;
class IdPrioritizingData;
class InstantiateOnDestroyController;
class ItemsCollection;
class ItemsData;
class ItemsDataCollection;
class LevelData;
class LockedPiecesInput;
class LockedPiecesLogic;
class PieceDestroyer;
struct LevelGoalData;

// The live board of a level.
class GridData : public GridCells
{
public:
    GridData(const ItemsDataCollection& itemsDataCollection, const ItemsCollection& itemsCollection,
        const ItemsData& itemsData, LogicRandom& logicRandom, const LevelData& levelData,
        LockedPiecesInput& lockedPiecesInput, LockedPiecesLogic& lockedPiecesLogic, GoalTracker& goalTracker,
        Topic<OnRandomSeedUpdated>& seeded, const IdPrioritizingData& prioritizingData, InstanceNumbers& numbers);
    ~GridData();
    void Init(PieceDestroyer& pieceDestroyer);

    void Restart();    // cells, columns and weights as the level has them
    void ClearGrid();  // only the cells
    const LevelData& Level() const { return _levelData; }

    // Changes of the request at hand.
    template <class T, class... A> T* New(A&&... arguments) { return _changes->New<T>(std::forward<A>(arguments)...); }
    ChangeMemory& Changes() { return *_changes; }
    void BeginRequest();
    void EndRequest() { _pieces.EndRequest(); }

    // Creating. Null when there is no piece for it.
    PieceData* CreatePiece(PieceId id, Vector2Int index, std::optional<PieceInstanceId> instanceId = {},
        std::span<const int> rootDamagers = {});
    PieceData* CreatePiece(PieceId id, int x, int y) { return CreatePiece(id, Vector2Int{x, y}); }
    void CreatePiece(GridCellType type, int x, int y);
    void CreatePiece(const NewPieceData& data);
    PieceData* CreatePiece(Shapes shape, Vector2Int index);  // the booster that a match of this shape makes
    bool MakesBooster(Shapes shape) const;
    PieceData& CreateFakePiece(
        const PieceTemplate& kind, Vector2Int index, PieceData& parentPiece, int xOffset, int yOffset);
    PieceData* CreatePieceForColumn(
        Vector2Int coord, bool usePredefinedPieces, bool isGameEnded, std::optional<PieceInstanceId> instanceId = {});
    // Draws for the column again and answers the kind drawn. Creates the piece only if that is the recorded kind.
    PieceId RecreatePieceForColumn(const NewPieceData& piece, bool isGameEnded);
    PieceInstanceId NewInstanceId();

    // Removes the piece with its children; null when nothing is to be shown of it. An override kind of None leaves
    // nothing behind, no override what the piece itself says.
    DestroyChange* DeletePiece(const PiecePointer& pointer, std::optional<PieceId> overrideInstantiateOnDestroy = {},
        bool comingFromParent = false);
    void Forget(PieceData& piece) { _pieces.Remove(piece); }  // for a piece that is already out of its cell

    void Swap(Cell& c1, Cell& c2, PieceLayer layer = PieceLayer::Middleground);
    void Swap(Vector2Int index1, Vector2Int index2, PieceLayer layer = PieceLayer::Middleground);
    class SwapHandle
    {
    public:
        SwapHandle(GridData& grid, Cell& c1, Cell& c2, PieceLayer layer) : _grid(grid), _c1(c1), _c2(c2), _layer(layer)
        {
            _grid.Swap(c1, c2, layer);
        }
        SwapHandle(const SwapHandle&) = delete;
        ~SwapHandle() { _grid.Swap(_c1, _c2, _layer); }

    private:
        GridData& _grid;
        Cell &_c1, &_c2;
        PieceLayer _layer;
    };
    [[nodiscard]] SwapHandle SwapTemporarily(Cell& c1, Cell& c2, PieceLayer layer = PieceLayer::Middleground)
    {
        return {*this, c1, c2, layer};
    }

    // Spawn weights
    void CaculateSpace(bool reCaculate);  // for a starting board
    void CaculateSpace(int madeCount);    // after each new piece of a refill
    void RevetWeight(int revertState) { WeightState = revertState; }

    const PieceTemplate* GetPieceData(PieceId id);
    static bool IsBlock(PieceId id, PieceLayer layer);

    using CellList = std::pmr::vector<Cell*>;  // in the request's memory
    using GridCells::GetNormalCells;
    // From the bottom right, without locked pieces and those of the kind initId.
    CellList GetNormalCells(PieceId initId, Vector2Int ignore);
    CellList GetEmptyCells(Vector2Int ignore);  // from the bottom right
    CellList GetLowestEmptyCells();
    CellList GetSortedFirstRowNormal(int count);
    CellList GetHighestNormalCells();  // those of the most frequent normal kind
    int GetRemainingItemsTillGoalReached(const PieceData& piece);
    bool IsInitEnoughGoal(const PieceData& piece);

    GridCopy Clone();

private:
    void BuildCells();
    void SeedColumns();
    void SetSpawnablePieces();
    PieceData* Create(const PieceTemplate* kind, Vector2Int index, std::optional<PieceInstanceId> instanceId,
        PieceData* parent = nullptr, std::span<const int> rootDamagers = {});
    PieceId GetNormalPieceForColumn(
        int column, bool useFixedColumns, bool isGameEnded, std::optional<PieceId> recorded = {});
    bool IsValidPieceToCreate(PieceId id);
    const LevelGoalData* FindLimitedGoal(PieceId id, std::bitset<256>& path);
    const LevelGoalData* FindGoal(PieceId id) const;
    bool IsEmptyAndFree(const Cell& cell) const;
    CellList GetFirstRowNormal(int count);

    const ItemsDataCollection& _itemsDataCollection;
    const ItemsCollection& _itemsCollection;
    const ItemsData& _itemsData;
    LogicRandom& _logicRandom;
    const LevelData& _levelData;
    LockedPiecesInput& _lockedPiecesInput;
    LockedPiecesLogic& _lockedPiecesLogic;
    GoalTracker& _goalTracker;
    const IdPrioritizingData& _prioritizingData;
    InstanceNumbers& _numbers;
    std::unique_ptr<InstantiateOnDestroyController> _instantiateOnDestroyController;
    CancelSource _life;

    struct Selectors;  // of spawned kinds, by weight
    std::unique_ptr<Selectors> _selectors;
    int _availableSpace = 0;     // cells open for normal pieces
    size_t _lastLimitCount = 0;  // most weights of a space priority applied so far

    Reused<ChangeMemory> _changeMemories;
    Reused<GridSnapshot> _snapshots;
    std::shared_ptr<ChangeMemory> _changes;
};
}  // namespace Core
