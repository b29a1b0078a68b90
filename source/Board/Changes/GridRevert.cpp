#include "Board/Changes/GridRevert.h"
#include "Board/Changes/ChangeTreeUtils.h"
#include "Board/Level/GoalTracker.h"
#include "Engine/Base/Log.h"
#include <algorithm>

namespace Core
{
// The fills that follow one another; a fill after a shuffle lies below the one before it and belongs to it.
static void GetFills(Change& tree, std::vector<FillChange*>& output)
{
    if (FillChange* fill = As<FillChange>(&tree)) output.push_back(fill);
    else
        for (Change* change : tree.SubChanges()) GetFills(*change, output);
}

// At the end of its turn the last move gave pieces other states. They stay, although the fills before them are taken
// back: the screen shows them as soon as the swap has been seen.
static void KeepStates(GridData& grid, const Change& lastTree)
{
    for (const Change* change : lastTree.SubChanges())
        if (const auto* next = As<DamagableStateChange>(change))
            if (PieceData* piece = grid.Find(next->Piece.Id); piece && piece->StateChangable())
                piece->InitState(next->StateIndex);
}

void GridRevert::Revert(GridData& grid, GoalTracker& goalTracker, Change* lastTree)
{
    if (!lastTree) return;
    _fills.clear();
    GetFills(*lastTree, _fills);
    auto isShown = [](FillChange* fill) {  // with those after a shuffle, which may have been in vain
        return fill->IsShown() && ChangeTreeUtils::GetDeepestChange<FillChange>(fill)->IsShown();
    };
    auto first = std::ranges::find_if_not(_fills, isShown);
    _fills.erase(_fills.begin(), first);  // the fills before that one stay
    if (_fills.empty() || !_fills.front()->GridBeforeChange()) return;

    GridCopy backup = grid.Clone();
    try
    {
        Replay(grid);
        KeepStates(grid, *lastTree);
        for (Change* change : _missed) change->IsMissed = true;
        for (const FillChange* fill : _fills) UndoGoalsUnder(goalTracker, *fill);
    }
    catch (...)
    {
        Log::Exception(std::current_exception(), "taking back what was not shown");
        grid.Revert(*backup);
        throw;
    }
}

void GridRevert::Replay(GridData& grid)
{
    grid.Revert(*_fills.front()->GridBeforeChange());
    _changes.clear();
    _nextChange = 0;
    _pendingChanges.clear();
    _missed.clear();
    _movesToPlay.clear();
    _ignoredMovesToPlay.clear();
    _piecesToCreate.clear();
    _neverCreated.Clear();
    _ignoredDamages.Clear();
    _removed.Clear();
    _gone.clear();

    for (FillChange* fill : _fills) List(*fill);
    PlayMoves(grid, _movesToPlay, true);
    PlayMoves(grid, _ignoredMovesToPlay, false);
    ConsumePendingChanges(grid, _changes.size());
    if (_pendingChanges.empty()) return;

    std::string text =
        "Failed to consume all pending changes.\nPending Changes Count: " + std::to_string(_pendingChanges.size()) +
        "\nChanges: ";
    for (const Change* change : _pendingChanges) text += "\n" + change->Name();
    throw RevertFailedException(text);
}

void GridRevert::List(FillChange& fill)
{
    auto next = fill.SubChanges().begin();
    for (MoveData& move : fill.Moves)
    {
        for (; next - fill.SubChanges().begin() < move.ChangesBefore; ++next) List(**next);
        _movesToPlay.push_back({&move, _changes.size()});
    }
    for (const NewPieceData& piece : fill.PiecesToCreate) _piecesToCreate.push_back({&piece, fill.IsGameEnded});
    for (; next != fill.SubChanges().end(); ++next) List(**next);
}

// What a change caused comes before the change itself, and what falls because of it after it.
void GridRevert::List(Change& change)
{
    if (FillChange* fill = As<FillChange>(&change)) return List(*fill);
    if (change.WillChangeBePlayed())
    {
        for (Change* sub : change.SubChanges())
            if (sub->Type != ChangeType::Fill) List(*sub);
        _changes.push_back(&change);
        for (Change* sub : change.SubChanges())
            if (FillChange* fill = As<FillChange>(sub)) List(*fill);
        return;
    }
    if (const auto* merge = As<MergeChange>(&change)) _neverCreated.Add(merge->CreatedBooster.InstanceId.Value);
    change.ForAllSubChanges([this](Change& dropped) {
        if (const auto* damage = As<DamageChange>(&dropped)) _ignoredDamages.Add(damage->Piece.Id.Value);
        if (const auto* destroy = As<DestroyChange>(&dropped))
            for (const NewPieceData& piece : destroy->GetAllPiecesToCreate()) _neverCreated.Add(piece.InstanceId.Value);
        if (FillChange* fill = As<FillChange>(&dropped))
            for (MoveData& move : fill->Moves) _movesToPlay.push_back({&move, _changes.size()});
    });
}

bool GridRevert::IsNeverPlayChange(const PiecePointer& piece) const
{
    if (_neverCreated.Contains(piece.Id.Value)) return true;
    auto turn = std::ranges::find_if(_movesToPlay, [&](const Turn& one) {
        return one.Move->PieceToMove.Id == piece.Id && (!piece.Index || one.Move->Destination == *piece.Index);
    });
    return turn != _movesToPlay.end() && turn->Move->Status == PlayStatus::NotPlayed;
}

bool GridRevert::IsNeverPlayChange(std::span<const PiecePointer> pieces) const
{
    return std::ranges::any_of(pieces, [this](const PiecePointer& piece) {
        return IsNeverPlayChange(PiecePointer{piece.Id, {}});
    });
}

bool GridRevert::ArePiecesReady(const GridData& grid, std::span<const PiecePointer> pieces)
{
    return std::ranges::all_of(pieces, [&](const PiecePointer& piece) { return grid.IsValid(piece); });
}

// Replays the pending changes whose turn has come. A change waits until the pieces it is about are there.
// Each one applied may let others follow.
void GridRevert::ConsumePendingChanges(GridData& grid, size_t until)
{
    for (; _nextChange < until; ++_nextChange) _pendingChanges.push_back(_changes[_nextChange]);
    for (size_t before = _pendingChanges.size() + 1; !_pendingChanges.empty() && _pendingChanges.size() < before;)
    {
        before = _pendingChanges.size();
        for (size_t i = 0; i < _pendingChanges.size();)
            if (Consume(grid, *_pendingChanges[i])) _pendingChanges.erase(_pendingChanges.begin() + ptrdiff_t(i));
            else ++i;
    }
}

// Removes the piece with its children, and drops the hits that were recorded for them.
void GridRevert::Remove(GridData& grid, const PiecePointer& piece, std::optional<PieceId> overrideInstantiateOnDestroy)
{
    if (const PieceData* removed = grid.Find(piece.Id))
        for (PieceInstanceId child : removed->ChildrenPieces()) _removed.Add(child.Value);
    _removed.Add(piece.Id.Value);
    grid.DeletePiece(piece, overrideInstantiateOnDestroy);
}

static std::span<const PiecePointer> PiecesOf(const OptionalList<PiecePointer>& list)
{
    return list ? std::span<const PiecePointer>(*list) : std::span<const PiecePointer>();
}

// A missed change strikes where a piece would have been, had the player waited. The view must not strike the piece that
// comes there instead, or the same piece by a later move.
bool GridRevert::Miss(Change& change, bool isNeverPlayed)
{
    if (!isNeverPlayed) return false;
    _missed.push_back(&change);
    for (const NewPieceData& piece : change.GetAllPiecesToCreate()) _neverCreated.Add(piece.InstanceId.Value);
    const auto* launch = As<LaunchChange>(&change);
    if (launch && launch->PieceToCreate) _neverCreated.Add(launch->PieceToCreate->InstanceId.Value);
    if (const auto* create = As<CreatePieceChange>(&change)) _neverCreated.Add(create->Piece.InstanceId.Value);
    return true;
}

bool GridRevert::Consume(GridData& grid, Change& change)
{
    switch (change.Type)
    {
    case ChangeType::Damage: return Consume(grid, static_cast<DamageChange&>(change));
    case ChangeType::ValidMove: return Consume(grid, static_cast<ValidMoveChange&>(change));
    case ChangeType::Destroy: return Consume(grid, static_cast<DestroyChange&>(change));
    case ChangeType::Launch: return Consume(grid, static_cast<LaunchChange&>(change));
    case ChangeType::Match: return Consume(grid, static_cast<MatchChange&>(change));
    case ChangeType::Merge: return Consume(grid, static_cast<MergeChange&>(change));
    case ChangeType::Shuffle: return Consume(grid, static_cast<ShuffleChange&>(change));
    case ChangeType::CreatePiece: return Consume(grid, static_cast<CreatePieceChange&>(change));
    default: return false;
    }
}

bool GridRevert::Consume(GridData& grid, DamageChange& change)
{
    if (!grid.IsValid(change.Piece))
        return Miss(change, IsNeverPlayChange(change.Piece)) || _removed.Contains(change.Piece.Id.Value);
    PieceData& piece = grid[change.Piece.Id];
    if (!piece.HasHealth) throw std::runtime_error("a damaged piece without health: " + piece.ToString());
    piece.MinesHealth(false);
    for (const NewPieceData& created : change.GetAllPiecesToCreate()) grid.CreatePiece(created);
    return true;
}

bool GridRevert::Consume(GridData& grid, ValidMoveChange& change)
{
    if (!grid.IsValid(change.From()) || !grid.IsValid(change.To()))
        return IsNeverPlayChange(change.From()) || IsNeverPlayChange(change.To());
    grid.Swap(change.From().Index.value(), change.To().Index.value());
    return true;
}

bool GridRevert::Consume(GridData& grid, LaunchChange& change)
{
    if (!grid.IsValid(change.BoosterPiece)) return Miss(change, IsNeverPlayChange(change.BoosterPiece));
    Remove(grid, change.BoosterPiece, PieceId::None);
    if (change.PieceToCreate) grid.CreatePiece(*change.PieceToCreate);
    return true;
}

bool GridRevert::Consume(GridData& grid, MatchChange& change)
{
    std::span<const PiecePointer> cells = PiecesOf(change.DestroyedCells);
    if (!ArePiecesReady(grid, cells)) return IsNeverPlayChange(cells);
    for (const PiecePointer& piece : cells) Remove(grid, piece);
    return true;
}

bool GridRevert::Consume(GridData& grid, MergeChange& change)
{
    if (!ArePiecesReady(grid, change.MergedPieces)) return IsNeverPlayChange(change.MergedPieces);
    for (const PiecePointer& piece : change.MergedPieces) Remove(grid, piece);
    grid.CreatePiece(change.CreatedBooster);
    return true;
}

// A shuffle that has begun found all its pieces in their places: so will this replay.
// Where they fall after it does not matter.
bool GridRevert::Consume(GridData& grid, ShuffleChange& change)
{
    std::vector<PiecePointer> pieces = change.MovedPieces();
    bool hasBegun = change.Status == PlayStatus::Playing || change.Status == PlayStatus::Completed;
    if (!ArePiecesReady(grid, pieces))
        return !hasBegun &&
               std::ranges::any_of(pieces, [this](const PiecePointer& piece) { return IsNeverPlayChange(piece); });
    for (const SwapData& swap : *change.Swaps)
        if (swap.From.Id != swap.To.Id) grid.Swap(swap.From.Index.value(), swap.To.Index.value());
    return true;
}

bool GridRevert::Consume(GridData& grid, CreatePieceChange& change)
{
    const Cell* cell = grid.GetCell(change.Piece.Index);
    if (!cell) throw std::runtime_error("no cell at " + change.Piece.Index.ToString());
    if (const PieceData* there = cell->GetPiece(change.Piece.Layer))
        return Miss(change, IsNeverPlayChange(there->Pointer()));
    grid.CreatePiece(change.Piece);
    return true;
}

bool GridRevert::Consume(GridData& grid, DestroyChange& change)
{
    auto neverCreate = [&](const NewPieceData& piece) {
        _neverCreated.Add(piece.InstanceId.Value);
        change.AddNeverCreate(piece.InstanceId);
    };
    bool ignored = _ignoredDamages.Contains(change.Piece.Id.Value);
    if (ignored)
    {
        for (const NewPieceData& piece : change.GetAllPiecesToCreate()) _neverCreated.Add(piece.InstanceId.Value);
        change.ForceDestroy = true;
    }
    if (!grid.IsValid(change.Piece))
    {
        if (!Miss(change, IsNeverPlayChange(change.Piece))) return ignored || _removed.Contains(change.Piece.Id.Value);
        for (const NewPieceData& piece : change.GetAllPiecesToCreate()) neverCreate(piece);
        return true;
    }
    const PieceData& removed = grid[change.Piece.Id];
    if (removed.HasHealth && removed.Health >= 2 && !change.ForceDestroy) return false;  // a hit is still to come
    if (!IsRoomFor(grid, change, removed)) return false;
    _gone.emplace_back(removed.UniqueId, &change);
    for (PieceInstanceId part : removed.ChildrenPieces())
        if (grid.Find(part)) _gone.emplace_back(part, &change);
    Remove(grid, change.Piece, PieceId::None);
    for (const NewPieceData& piece : change.GetAllPiecesToCreate())
    {
        const Cell* cell = grid.GetCell(piece.Index);
        const PieceData* bottom = cell && piece.Layer == PieceLayer::Background ? cell->Bottom() : nullptr;
        if (bottom && bottom->Id == piece.Id)
        {
            neverCreate(piece);
            Log::Warning("already there " + piece.InstanceId.ToString());
        }
        else grid.CreatePiece(piece);
    }
    return true;
}

// What the piece leaves behind may take the place of others that are still to go.
bool GridRevert::IsRoomFor(const GridData& grid, const DestroyChange& change, const PieceData& removed)
{
    return std::ranges::all_of(change.GetAllPiecesToCreate(), [&](const NewPieceData& piece) {
        const Cell* cell = grid.GetCell(piece.Index);
        const PieceData* there = cell && piece.Layer != PieceLayer::Sky ? cell->GetPiece(piece.Layer) : nullptr;
        return !there || there == &removed || there->RootPiece == removed.UniqueId ||
               (there->Id == piece.Id && piece.Layer == PieceLayer::Background);
    });
}

void GridRevert::PlayMoves(GridData& grid, std::span<const Turn> moves, bool saveIgnored)
{
    for (const Turn& turn : moves)
    {
        ConsumePendingChanges(grid, turn.ChangesBefore);
        if (turn.Move->Status == PlayStatus::NotPlayed || PlayMove(grid, *turn.Move)) continue;
        // Persian in Latin letters: it seems not to have been among the pieces to create.
        Log::Error("data engar to create ha nabood data : " + NewPieceData().ToString());
        if (!saveIgnored) continue;
        Log::Error("there is ignore in ignore");
        _ignoredMovesToPlay.push_back(turn);
    }
}

// False: nobody knows the piece yet.
bool GridRevert::PlayMove(GridData& grid, const MoveData& move)
{
    if (const PieceData* piece = grid.Find(move.PieceToMove.Id))
    {
        const Cell* destination = grid.GetCell(move.Destination);
        const PieceData* there = destination ? destination->Middle() : nullptr;
        if (there == piece) return true;
        if (there)
            throw RevertFailedException(
                "Middle slot for move `" + move.ToString() + "` is occupied by " + there->ToString() + ".");
        grid.Swap(piece->Coord, move.Destination);
        return true;
    }
    auto created = std::ranges::find_if(
        _piecesToCreate, [&](const Spawn& one) { return one.Piece->InstanceId == move.PieceToMove.Id; });
    if (created == _piecesToCreate.end()) return false;
    GeneratePiece(grid, *created);
    return true;
}

void GridRevert::GeneratePiece(GridData& grid, const Spawn& spawn)
{
    const NewPieceData& piece = *spawn.Piece;
    if (piece.WeightState != NewPieceData::NoWeightState) grid.RevetWeight(piece.WeightState);
    if (PieceId drawn = grid.RecreatePieceForColumn(piece, spawn.IsGameEnded); drawn != piece.Id)
        throw RevertFailedException("Failed to generate the same piece in replay. Expected Piece Id: " +
                                    NameOf(piece.Id) + ", Generated Piece Id: " + NameOf(drawn));
}

static PieceInstanceId GetStruckPiece(const Change& change)
{
    if (const auto* damage = As<DamageChange>(&change)) return damage->Piece.Id;
    const auto* destroy = As<DestroyChange>(&change);
    return destroy ? destroy->Piece.Id : PieceInstanceId::None;
}

void GridRevert::UndoGoalsUnder(GoalTracker& goalTracker, const Change& root)
{
    for (const Change* change : root.SubChanges())
    {
        const auto* destroy = As<DestroyChange>(change);
        if (destroy && destroy->IsDestroyAtBottom && IsNeverPlayChange(destroy->Piece))
        {
            goalTracker.UndoGoal(change->GoalChanges());
            continue;
        }
        if (change->IsMissed || !change->WillChangeBePlayed())
        {
            const auto gone = std::ranges::find(_gone, GetStruckPiece(*change), &Gone::first);
            if (gone != _gone.end()) gone->second->AddGoal(change->GoalChanges());
            else goalTracker.UndoGoal(change->GoalChanges());
            if (destroy)
                for (const NewPieceData& piece : destroy->GetAllPiecesToCreate())
                    if (piece.UpdateTarget) goalTracker.ExpandGoal(piece.TargetPieceId, -1);
        }
        UndoGoalsUnder(goalTracker, *change);
    }
}
}  // namespace Core
