#pragma once
#include "Gameplay/Visual/AnimationHandler.h"

// What every change waits for that strikes one piece. The change's cancellation ends these waits, and so does the loss
// of the view.

// The move of the fill that brings the piece there; without a place, its first one.
const Core::MoveData* FindMoveTo(const Core::FillChange& fill, const Core::PiecePointer& piece);

// Whether the piece is still being brought to where the change expects it. Otherwise it has been there, and may lie
// elsewhere since.
bool IsOnItsWay(const GridView& grid, const Core::Change& change, const Core::PiecePointer& piece);

// Until the piece has come to its place and rests. No handle when it never will, or went away before.
Task<PieceViewHandle> WaitForArrival(GridView& grid, std::shared_ptr<Core::Change> change, Core::PiecePointer piece);

// Whether the player's moves have yet to show a change of this kind that passes the test.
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

// Whether something on top goes before what lies below it: a piece that closes the cell, or one that the same event
// takes away. Any other stays and hides nothing.
bool IsCovered(const GridView& grid, Vector2Int coord, const Core::Change& event);

// Whether others have yet to fall through the cell of what the change leaves behind, or to be taken from it, that did
// so before in the board model.
bool AreOthersFirst(const GridView& grid, const Core::Change& change, const Core::NewPieceData& left);

// Whether a piece of the event is closed in by something that only another change will take away, or others come first
// where the event leaves something behind. They may be taken back: the event must not begin before.
bool IsClosedByOthers(const GridView& grid, const Core::Change& event);

// The pieces that a match or a merge takes off the board.
std::span<const Core::PiecePointer> GetTakenPieces(const Core::Change& event);

// Waits until no piece covers the struck one, and a moment longer when one did.
Task<> WaitForUncovered(GridView& grid, std::shared_ptr<Core::Change> change, PieceViewHandle piece);
