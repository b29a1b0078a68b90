#include "Gameplay/Visual/Changes/StruckPiece.h"

using namespace Core;

const MoveData* FindMoveTo(const FillChange& fill, const PiecePointer& piece)
{
    auto found = std::ranges::find_if(fill.Moves, [&](const MoveData& move) {
        return move.PieceToMove.Id == piece.Id && (!piece.Index || move.Destination == *piece.Index);
    });
    return found == fill.Moves.end() ? nullptr : &*found;
}

// The last fill that brings the piece there before the change: one around it, or one that comes before it in the tree.
// At the end of a won level all fills begin together with the first launches.
static const MoveData* FindWayBefore(const Change& change, const PiecePointer& piece)
{
    for (const Change *inner = &change, *above = change.Parent; above; inner = above, above = above->Parent)
    {
        const auto siblings = above->SubChanges();
        for (auto own = std::ranges::find(siblings, inner); own != siblings.begin();)
            if (const auto* fill = As<FillChange>(*--own))
                if (const MoveData* move = FindMoveTo(*fill, piece)) return move;
        if (const auto* fill = As<FillChange>(above))
            if (const MoveData* move = FindMoveTo(*fill, piece)) return move;
    }
    return nullptr;
}

// Even a piece that lies in the right cell may still have to fall there: an earlier move of the player has left it
// there, and other falls take it away and bring it back.
static bool IsStillToFall(const Change& change, const PiecePointer& piece)
{
    const MoveData* way = change.IsTreeCancelled() ? nullptr : FindWayBefore(change, piece);
    return way && way->Status == PlayStatus::NotPlayed;
}

static bool IsBringing(Change& change, const PiecePointer& piece)
{
    if (const auto* fill = As<FillChange>(&change))
        return std::ranges::any_of(fill->Moves, [&](const MoveData& move) {
            return move.Status == PlayStatus::Playing && move.PieceToMove.Id == piece.Id &&
                   move.Destination == *piece.Index;
        });
    if (change.Type != ChangeType::ValidMove && change.Type != ChangeType::BackwardMove &&
        change.Type != ChangeType::Shuffle)
        return false;
    const auto& swaps = static_cast<SwapChange&>(change).Swaps;
    return swaps && change.Status != PlayStatus::Completed && !change.CancellationToken().IsCancelled() &&
           std::ranges::any_of(*swaps, [&](const SwapData& swap) {
               return (swap.From.Id == piece.Id && swap.To.Index == piece.Index) ||
                      (swap.To.Id == piece.Id && swap.From.Index == piece.Index);
           });
}

bool IsOnItsWay(const GridView& grid, const Change& change, const PiecePointer& piece)
{
    PieceViewHandle view = grid.GetPiece(piece);
    if (!view || !piece.Index) return false;
    if (view->Coord() == PieceView::NoCell || IsStillToFall(change, piece)) return true;
    if (grid.IsShuffledBefore(change, piece.Id)) return true;
    auto isBringing = [&](Change* one) { return IsBringing(*one, piece); };
    return view->Coord() != *piece.Index &&
           std::ranges::any_of(grid.PlayingTree(), [&](const std::shared_ptr<Change>& tree) {
               return isBringing(tree.get()) || std::ranges::any_of(grid.PlayingTreeSubChanges(*tree), isBringing);
           });
}

Task<PieceViewHandle> WaitForArrival(GridView& grid, std::shared_ptr<Change> change, PiecePointer piece)
{
    // One whose way there was cut off may get there later. That is no longer this change's affair.
    auto isMissed = [&] { return AnimationHandler::NeverComes(grid, *change, piece); };
    while (!isMissed() && (!grid.GetPiece(piece) || IsOnItsWay(grid, *change, piece)))
        co_await NextFrame(change->CancellationToken());
    if (isMissed()) co_return PieceViewHandle();
    PieceViewHandle view = grid.GetPiece(piece);
    for (; view->IsMovingByFill; view.ThrowIfNull()) co_await NextFrame(change->CancellationToken());
    change->CancellationToken().ThrowIfCancelled();
    co_return view;
}

bool IsCovered(const GridView& grid, Vector2Int coord, const Change& event)
{
    CellView* cell = grid.GetCell(coord);
    PieceViewHandle top = cell ? cell->Top() : PieceViewHandle();
    if (!top) return false;
    if (top->Rules() && top->Rules()->IsBlocker) return true;
    return std::ranges::any_of(event.SubChanges(), [&](const Change* change) {
        const auto* destroy = As<DestroyChange>(change);
        return destroy && destroy->Piece.Id == top.InstanceId;
    });
}

static bool Destroys(const Change& event, const PieceView& piece)
{
    bool isFound = false;
    event.ForAllSubChanges([&](const Change& change) {
        const auto* destroy = As<DestroyChange>(&change);
        isFound |= destroy &&
                   (destroy->Piece.Id == piece.UniqueId || (piece.Root && destroy->Piece.Id == piece.Root->UniqueId));
    });
    return isFound;
}

// A large piece goes from all its cells.
static bool GoesFrom(const GridView& grid, const DestroyChange& destroy, Vector2Int cell)
{
    if (destroy.Piece.Index == cell) return true;
    const PieceViewHandle piece = grid.GetPiece(destroy.Piece.Id);
    auto isThere = [&](const Ref<PieceView>& part) { return part && part->Coord() == cell; };
    return piece && (std::ranges::any_of(piece->ChildrenPieces, isThere) ||
                        std::ranges::any_of(piece->VisualChildrens, isThere));
}

static bool Clears(const GridView& grid, const Change& event, Vector2Int cell)
{
    auto taken = GetTakenPieces(event);
    return std::ranges::find(taken, cell, &PiecePointer::Index) != taken.end() ||
           std::ranges::any_of(event.GetSubChangesOfType<DestroyChange>(true),
               [&](const DestroyChange* destroy) { return GoesFrom(grid, *destroy, cell); });
}

bool AreOthersFirst(const GridView& grid, const Change& change, const NewPieceData& left)
{
    if (left.Layer == PieceLayer::Sky || change.IsTreeCancelled()) return false;
    for (const Change* own = &change; own->Parent; own = own->Parent)
    {
        const auto* fill = As<FillChange>(own->Parent);
        if (!fill) continue;
        auto first = fill->SubChanges().begin(), place = std::ranges::find(fill->SubChanges(), own);
        auto passes = [&](const MoveData& move) {
            return left.Layer == PieceLayer::Middleground && move.Status != PlayStatus::Completed &&
                   move.ChangesBefore <= place - first &&
                   (move.Destination == left.Index || move.PieceToMove.Index == left.Index);
        };
        auto clears = [&](const Change* earlier) {
            return !earlier->WillChangeBePlayed() && Clears(grid, *earlier, left.Index);
        };
        if (std::ranges::any_of(fill->Moves, passes) || std::any_of(first, place, clears)) return true;
    }
    return false;
}

static bool LeavesSomethingTooEarly(const GridView& grid, const Change& event)
{
    bool isTooEarly = false;
    event.ForAllSubChanges([&](const Change& change) {
        for (const NewPieceData& piece : change.GetAllPiecesToCreate())
            isTooEarly = isTooEarly || AreOthersFirst(grid, event, piece);
    });
    return isTooEarly;
}

bool IsClosedByOthers(const GridView& grid, const Change& event)
{
    if (LeavesSomethingTooEarly(grid, event)) return true;
    return std::ranges::any_of(GetTakenPieces(event), [&](const PiecePointer& piece) {
        CellView* cell = piece.Index ? grid.GetCell(*piece.Index) : nullptr;
        PieceViewHandle top = cell ? cell->Top() : PieceViewHandle();
        return top && top->Rules() && top->Rules()->IsBlocker && !Destroys(event, *top);
    });
}

std::span<const PiecePointer> GetTakenPieces(const Change& event)
{
    if (const auto* merge = As<MergeChange>(&event)) return merge->MergedPieces;
    const auto* match = As<MatchChange>(&event);
    return match && match->DestroyedCells ? std::span<const PiecePointer>(*match->DestroyedCells)
                                          : std::span<const PiecePointer>();
}

static bool CanBeCovered(PieceLayer layer)
{
    using enum PieceLayer;
    return layer == Background || layer == Middleground || layer == ParentBottom || layer == ParentMiddle;
}

Task<> WaitForUncovered(GridView& grid, std::shared_ptr<Change> change, PieceViewHandle piece)
{
    if (!CanBeCovered(piece->Layer())) co_return;
    // What goes because of another piece, or has come to the bottom, was not struck through its cell: the cover may
    // stay.
    const Change* parent = change->Parent;
    using enum ChangeType;
    if (parent && (parent->Type == Destroy || parent->Type == Damage || parent->Type == Fill)) co_return;
    auto isCovered = [&] { return IsCovered(grid, piece->Coord(), parent ? *parent : *change); };
    if (!isCovered()) co_return;
    while (isCovered()) co_await NextFrame(change->CancellationToken());
    grid.SetAnimationChanged(0.5);
    co_await Delay(0.5, change->CancellationToken());
    piece.ThrowIfNull();
}
