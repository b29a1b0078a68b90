#pragma once
#include "Engine/Motion/Motions.h"
#include "Gameplay/Visual/ActiveDiscoCounts.h"
#include "Gameplay/Visual/AnimationHandler.h"
#include <map>
#include <set>

// Pieces fall and slide into what has become free, and new ones come in from above.
//
// All fills that play share one list of moves, in the order of the board model. In every frame it is walked from the
// beginning, and each move starts whose way is free. One that has to wait keeps its piece and its destination from
// those behind it.
class FillAnimation : public AnimationHandlerOf<Core::FillChange>
{
public:
    Core::ChangeType Type() const override { return Core::ChangeType::Fill; }
    void Fields(FieldList& f) override;

    void ProcessPendingChanges(GridView& grid);  // every frame: starts what can fall by now
    void ClearPreviousMoves(bool clearAll);      // a new tree begins, or the last one has ended

protected:
    Task<> Play(GridView& grid, std::shared_ptr<Core::FillChange> fill) override;

private:
    using MovePointer = std::shared_ptr<Core::MoveData>;  // keeps the tree that it belongs to

    // A move on its way.
    struct MovingPieceData
    {
        bool Canceled = false;     // a later move has taken its piece over
        bool CanOverride = false;  // it may
    };
    class MoveGuard;

    // What waiting moves reserve, so that later moves of the same pass cannot take it.
    struct Kept
    {
        std::set<std::pair<int, int>> Coords;
        std::set<int> Pieces, Columns;
        void Keep(Vector2Int coord) { Coords.emplace(coord.X, coord.Y); }
        void Keep(Core::PieceInstanceId piece) { Pieces.insert(piece.Value); }
        bool Has(Vector2Int coord) const { return Coords.contains({coord.X, coord.Y}); }
        bool Has(Core::PieceInstanceId piece) const { return Pieces.contains(piece.Value); }
    };

    Task<> Show(GridView& grid, std::shared_ptr<Core::FillChange> fill, std::shared_ptr<Tasks> beside);
    static std::vector<Core::PieceInstanceId> GetPiecesToBeCreatedInThisFill(const Core::FillChange& fill);
    bool IsLeaving(const Core::FillChange& fill) const;

    bool ShouldRunFillAnimation() const { return !_pendingMoves.empty() && !_discos->StopFill(); }
    void PrepareForFill(const GridView& grid);
    bool PrepareMove(GridView& grid, Core::MoveData& move, Kept& kept);
    static bool WillCome(const GridView& grid, const Core::PiecePointer& piece);
    static bool IsClosed(const CellView& cell);
    bool IsCreationInTheWay(Vector2Int destination) const;
    bool IsDestructionInTheWay(const GridView& grid, const Core::MoveData& move) const;
    bool IsChangingPlaces(Core::PieceInstanceId piece) const;

    PieceViewHandle Spawn(GridView& grid, const Core::MoveData& move);

    Task<> PlayMove(GridView& grid, MovePointer move);
    Task<> Fall(GridView& grid, Core::PieceInstanceId id, Vector3 target, std::shared_ptr<MovingPieceData> moving,
        CancelToken use);
    static float GetRoomAhead(const GridView& grid, const PieceView& piece, Vector2 way);
    bool IsMovePending(Core::PieceInstanceId piece) const;

    float _delayBetweenPieces = 0.05f;  // seconds a piece at rest waits before it falls
    float _delayBetweenSpawn = 0.1f;    // by so many seconds of falling a new piece is slower than the last
    float _gravity = 10;                // units a second, each second

    std::map<int, std::shared_ptr<MovingPieceData>> _movingPieceDic;  // by piece
    std::vector<MovePointer> _pendingMoves;                           // in the order of the board model
    std::vector<Core::NewPieceData> _pendingCreates;
    std::set<int> _piecesToBeCreated;
    std::set<const Core::MoveData*> _leaving;  // started, but their pieces have not left their cells
    std::map<int, std::pair<float, uint64_t>>
        _leftoverSteps;                                // what was left of a piece's last step, and in which frame
    std::vector<PieceViewHandle> _lastPieceInColumns;  // the last new one of each
    std::vector<Vector2Int> _entryCells;               // where new pieces come in
    std::vector<Core::DestroyChange*> _creators;       // destructions of earlier moves that leave something
    std::vector<const Core::SwapChange*> _exchanges;   // on the board
    std::shared_ptr<Core::Change> _lastRoot;           // of the fill played last
    Service<Motions> _motions;
    Service<const ActiveDiscoCounts> _discos;
};
