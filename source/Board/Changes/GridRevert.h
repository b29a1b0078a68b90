#pragma once
#include "Board/Grid/GridData.h"

namespace Core
{
struct RevertFailedException : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

// The board is in the final state of a move while the view still plays it. When the player moves on before it is
// through, the view drops the rest, and the board must take it back: it is rewound to before the refill and gets again
// only what has been or will still be shown, each at its turn: in the order in which it happened here, whatever order
// the view showed it in. Columns spawn the same pieces again.
class GridRevert
{
public:
    // On an error the board is as it was before; the goals may not be.
    void Revert(GridData& grid, GoalTracker& goalTracker, Change* lastTree);

private:
    void Replay(GridData& grid);
    void List(FillChange& fill);
    void List(Change& change);
    void ConsumePendingChanges(GridData& grid, size_t until);
    // True: it is dealt with. Else it waits for its pieces.
    bool Consume(GridData& grid, Change& change);
    bool Consume(GridData& grid, DamageChange& change);
    bool Consume(GridData& grid, ValidMoveChange& change);
    bool Consume(GridData& grid, DestroyChange& change);
    bool Consume(GridData& grid, LaunchChange& change);
    bool Consume(GridData& grid, MatchChange& change);
    bool Consume(GridData& grid, MergeChange& change);
    bool Consume(GridData& grid, ShuffleChange& change);
    bool Consume(GridData& grid, CreatePieceChange& change);
    bool Miss(Change& change, bool isNeverPlayed);
    void Remove(GridData& grid, const PiecePointer& piece, std::optional<PieceId> overrideInstantiateOnDestroy = {});
    static bool IsRoomFor(const GridData& grid, const DestroyChange& change, const PieceData& removed);
    struct Turn
    {
        MoveData* Move;
        size_t ChangesBefore;
    };
    void PlayMoves(GridData& grid, std::span<const Turn> moves, bool saveIgnored);
    bool PlayMove(GridData& grid, const MoveData& move);
    struct Spawn
    {
        const NewPieceData* Piece;
        bool IsGameEnded;
    };
    void GeneratePiece(GridData& grid, const Spawn& spawn);
    void UndoGoalsUnder(GoalTracker& goalTracker, const Change& root);
    bool IsNeverPlayChange(const PiecePointer& piece) const;
    bool IsNeverPlayChange(std::span<const PiecePointer> pieces) const;
    static bool ArePiecesReady(const GridData& grid, std::span<const PiecePointer> pieces);

    std::vector<FillChange*> _fills;       // to take back, one after the other
    std::vector<Change*> _changes;         // shown, and to be applied again
    size_t _nextChange = 0;                // whose turn has not come
    std::vector<Change*> _pendingChanges;  // whose turn has come, but not all of their pieces
    std::vector<Turn> _movesToPlay;
    std::vector<Turn> _ignoredMovesToPlay;  // put off by the first pass
    std::vector<Spawn> _piecesToCreate;
    std::vector<Change*> _missed;  // shown, but without their pieces
    NumberMap _neverCreated;       // pieces that will never exist on the screen
    NumberMap _removed;            // pieces that went again while replaying
    NumberMap _ignoredDamages;     // pieces hit only in parts that will not be shown
    using Gone = std::pair<PieceInstanceId, DestroyChange*>;
    std::vector<Gone> _gone;  // destroyed pieces and their parts: hits that were taken back count with their end
};
}  // namespace Core
