/*
 * Collects what must be left alone while changes play, by piece number and by cell. PopulateByTree
 * drops the old locks and walks the change trees; for a change that will be played it calls the
 * virtual LockPiecesOf, where LockedPiecesInput passes over some types. Cell locks go in the same
 * Clear, so a LockGrid that is to last has to follow PopulateByTree.
 */
#include "Board/Grid/LockedPieces.h"
#include "Board/Changes/Changes.h"
#include "Board/Grid/GridCells.h"
#include "Board/Level/LevelData.h"
#include <algorithm>

namespace Core
{
void LockedPieces::Lock(Vector2Int coord, bool force)
{
    // A cell stands in the list at most once. With locks switched off, even a coordinate outside
    // the board passes without an exception.
    if (!force || !_locks || IsLocked(coord)) return;
    if (!_level.IsCoordValid(coord))
        throw std::logic_error("Cannot lock coordinates " + coord.ToString() + " because it's not valid");
    _coords.push_back(coord);
}

void LockedPieces::Unlock(Vector2Int coord)
{
    if (!_coords.empty()) std::erase(_coords, coord);
}

void LockedPieces::Clear()
{
    _pieces.Clear();
    _coords.clear();
}

void LockedPieces::PopulateByTree(std::span<const std::shared_ptr<Change>> lastTrees)
{
    Clear();
    for (const auto& tree : lastTrees)
        if (tree) PopulateByTreeInternal(*tree);
}

void LockedPieces::PopulateByTreeInternal(const Change& tree)
{
    // A change that will not be played locks nothing itself, but its sub-changes are still asked
    // one by one.
    if (tree.WillChangeBePlayed()) LockPiecesOf(tree);
    for (const Change* change : tree.SubChanges()) PopulateByTreeInternal(*change);
}

// The last branch casts to SwapChange on the strength of the type alone, so a type added to that
// condition must be a SwapChange too.
void LockedPieces::LockPiecesOf(const Change& change)
{
    if (const auto* damage = As<DamageChange>(&change)) Lock(damage->Piece);
    else if (const auto* destroy = As<DestroyChange>(&change))
    {
        Lock(destroy->Piece);
        for (const NewPieceData& piece : destroy->GetAllPiecesToCreate()) Lock(piece.InstanceId);
    }
    else if (const auto* fill = As<FillChange>(&change))
    {
        for (const MoveData& move : fill->Moves)
            if (move.Status == PlayStatus::Playing) Lock(move.PieceToMove);
    }
    else if (const auto* launch = As<LaunchChange>(&change))
    {
        Lock(launch->BoosterPiece);
        if (launch->TargetPiece) Lock(*launch->TargetPiece);
    }
    else if (const auto* merge = As<MergeChange>(&change)) LockRange(merge->MergedPieces);
    else if (change.Type == ChangeType::MatchFailed || change.Type == ChangeType::MoveFailed ||
             change.Type == ChangeType::Shuffle)
        if (const auto& swaps = static_cast<const SwapChange&>(change).Swaps)
            for (const SwapData& swap : *swaps)
            {
                Lock(swap.From);
                Lock(swap.To);
            }
}

void LockedPiecesInput::LockGrid(const GridCells& grid)
{
    // Without the true, Lock would ignore the cell.
    for (const Cell& cell : grid.GetCells()) Lock(cell.Coord, true);
}

// A hit or launched piece may still be moved.
void LockedPiecesInput::LockPiecesOf(const Change& change)
{
    if (change.Type != ChangeType::Damage && change.Type != ChangeType::Launch) LockedPieces::LockPiecesOf(change);
}

bool ConversionLockPieceController::IsConversionalBooster(PieceInstanceId id) const
{
    // Searches the span given to Restart, which is only a view: the array behind it must outlive
    // these questions.
    return std::ranges::any_of(_boosters, [=](const PieceData* booster) { return booster->UniqueId == id; });
}
}  // namespace Core
