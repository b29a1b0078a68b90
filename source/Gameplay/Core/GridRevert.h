#pragma once
#include "Gameplay/Core/GridData.h"

namespace Core
{
struct RevertFailedException : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

// The board is in the final state of a move while the view still plays it. When the player moves on before it is
// through, the view drops the rest, and the board must take it back: it is rewound to before the refill and gets again
// only what has been or will still be shown. Columns spawn the same pieces again.
class GridRevert
{
public:
    // On an error the board is as it was before; the goals may not be.
    void Revert(GridData& grid, GoalTracker& goalTracker, Change* lastTree);

private:
    void Replay(GridData& grid, Change& tree);
    bool IsTakenBack(const Change& fill) const;
    void GetPlayedAndCompletedChanges(const Change& root);
    void ConsumePendingChanges(GridData& grid);
    bool Consume(GridData& grid, Change& change);
    bool IsTooEarly(const GridData& grid, const Change& change) const;
    bool ConsumeDestruction(GridData& grid, DestroyChange& change);
    void Remove(GridData& grid, const PiecePointer& piece, std::optional<PieceId> overrideInstantiateOnDestroy = {});
    bool IsChildPending(const PieceData& owner) const;
    static bool IsRoomFor(const GridData& grid, const DestroyChange& change, const PieceData& removed);
    void PlayMoves(GridData& grid, std::span<MoveData* const> moves, bool saveIgnored);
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
    std::vector<Change*> _pendingChanges;  // shown, and to be applied again; the last one first
    std::vector<MoveData*> _movesToPlay;
    std::vector<MoveData*> _ignoredMovesToPlay;  // put off by the first pass
    std::vector<Spawn> _piecesToCreate;
    NumberMap _neverCreated;    // pieces that will never exist on the screen
    NumberMap _removed;         // pieces that went again while replaying
    NumberMap _ignoredDamages;  // pieces hit only in parts that will not be shown
};
}  // namespace Core
