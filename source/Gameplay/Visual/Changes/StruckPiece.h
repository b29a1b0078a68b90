#pragma once
#include "Gameplay/Visual/AnimationHandler.h"

// What a change waits for before it strikes a piece. These waits end with the change's cancellation, or when the
// piece's view goes.

// The move of the fill that brings the piece there; without a place, its first one.
const Core::MoveData* FindMoveTo(const Core::FillChange& fill, const Core::PiecePointer& piece);

// Whether the piece is still on its way to where the change expects it. Otherwise it has been there, and may have been
// moved on since.
bool IsOnItsWay(const GridView& grid, const Core::Change& change, const Core::PiecePointer& piece);

// Until the piece has come to its place and rests. No handle when it never will, or went away before.
Task<PieceViewHandle> WaitForArrival(GridView& grid, std::shared_ptr<Core::Change> change, Core::PiecePointer piece);

// Whether one of the moves that play has still to show a change of this kind that passes the test.
template <class T, class Test> bool IsStillToCome(const GridView& grid, Test&& test)
{
    return std::ranges::any_of(grid.PlayingTree(), [&](const std::shared_ptr<Core::Change>& tree) {
        return std::ranges::any_of(grid.PlayingTreeSubChanges(*tree), [&](Core::Change* change) {
            const auto* one = Core::As<T>(change);
            return one && one->Status != Core::PlayStatus::Completed && test(*one) &&
                   !change->CancellationToken().IsCancelled();
        });
    });
}
template <class T> bool IsStillToCome(const GridView& grid, Core::PieceInstanceId piece)
{
    return IsStillToCome<T>(grid, [=](const T& change) { return change.Piece.Id == piece; });
}

// Whether the piece on top of the cell has to go before what lies below: it closes the cell, or the same event removes
// it. Any other may stay.
bool IsCovered(const GridView& grid, Vector2Int coord, const Core::Change& event);

// Whether the cell of a piece that the change leaves behind is still needed by others, which came first in the board
// model: they fall through it, or are removed from it.
bool AreOthersFirst(const GridView& grid, const Core::Change& change, const Core::NewPieceData& left);

// Whether the event must not begin yet: a cover that only another change removes lies on one of its pieces, or others
// are first where it leaves something behind. The player's next move may take back those others, and then the event
// too.
bool IsClosedByOthers(const GridView& grid, const Core::Change& event);

// The pieces that a match or a merge takes off the board.
std::span<const Core::PiecePointer> GetTakenPieces(const Core::Change& event);

// Waits until no piece covers the struck one, and a moment longer when one did.
Task<> WaitForUncovered(GridView& grid, std::shared_ptr<Core::Change> change, PieceViewHandle piece);
