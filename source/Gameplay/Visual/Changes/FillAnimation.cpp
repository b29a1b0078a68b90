#include "Gameplay/Visual/Changes/FillAnimation.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Visual/GridViewExtensions.h"

using namespace Core;

void FillAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f.FIELDS(_delayBetweenPieces, _delayBetweenSpawn, _gravity);
}

// ---- a fill ----

Task<> FillAnimation::Play(GridView& grid, std::shared_ptr<FillChange> fill)
{
    auto beside = std::make_shared<Tasks>();
    return PlayBeside(grid, Show(grid, fill, beside), beside);
}

static bool HoldsShuffleToCome(const Change& change)
{
    return (change.Type == ChangeType::Shuffle && change.Status != PlayStatus::Completed) ||
           std::ranges::any_of(change.SubChanges(), [](const Change* sub) { return HoldsShuffleToCome(*sub); });
}

// Whether the fill has to wait for a change before it: what climbs at the end of a turn takes its cells first, and what
// a shuffle lets fall comes before later fills.
static bool IsAnotherBefore(const FillChange& fill)
{
    if (!fill.Parent) return false;
    for (const Change* change : fill.Parent->SubChanges())
        if (change == &fill) break;
        else if ((change->Type == ChangeType::BackwardMove && change->Status != PlayStatus::Completed) ||
                 HoldsShuffleToCome(*change))
            return true;
    return false;
}

// Lists the destructions before the fill that leave new pieces behind, in the order of the board model. Answers true
// once the fill is reached.
static bool GetCreatorsBefore(const FillChange& fill, Change& change, std::vector<DestroyChange*>& creators)
{
    if (&change == &fill) return true;
    if (auto* destroy = As<DestroyChange>(&change); destroy && !destroy->GetAllPiecesToCreate().empty())
        creators.push_back(destroy);
    return std::ranges::any_of(
        change.SubChanges(), [&](Change* sub) { return GetCreatorsBefore(fill, *sub, creators); });
}

static void AddDestroyChanges(FillChange& fill)
{
    std::vector<DestroyChange*> creators;
    GetCreatorsBefore(fill, fill.GetRoot(), creators);
    int next = 0;
    for (MoveData& move : fill.Moves)
    {
        for (; next < move.ChangesBefore; ++next) GetCreatorsBefore(fill, *fill.SubChanges()[size_t(next)], creators);
        if (!creators.empty()) fill.AddDestroyChanges(move, creators);
    }
}

Task<> FillAnimation::Show(GridView& grid, std::shared_ptr<FillChange> fill, std::shared_ptr<Tasks> beside)
{
    while (IsAnotherBefore(*fill)) co_await NextFrame(fill->CancellationToken());
    fill->CancellationToken().ThrowIfCancelled();
    auto playing = fill->MarkPlaying();
    _lastRoot = Share(&fill->GetRoot());
    AddDestroyChanges(*fill);
    for (MoveData& move : fill->Moves) _pendingMoves.emplace_back(fill, &move);
    _pendingCreates.insert(_pendingCreates.end(), fill->PiecesToCreate.begin(), fill->PiecesToCreate.end());
    for (PieceInstanceId piece : GetPiecesToBeCreatedInThisFill(*fill)) _piecesToBeCreated.insert(piece.Value);
    Task<> following = PlayInParallel(grid, fill->SubChanges());
    beside->push_back(following);

    // The board model never reverts a finished fill, so the changes that follow from it must have begun by then.
    auto isWaiting = [](const Change* change) {
        return change->Status == PlayStatus::NotPlayed || change->Status == PlayStatus::Pending;
    };
    auto isOver = [](const MoveData& move) { return move.Status == PlayStatus::Completed; };
    while ((!std::ranges::all_of(fill->Moves, isOver) ||
               (following.IsPending() && std::ranges::any_of(fill->SubChanges(), isWaiting))) &&
           !fill->CancellationToken().IsCancelled())
        co_await At(Moment::Motion, grid.Life());
    // The board model never takes back a move that has started, so the fill lasts until its pieces have changed cells.
    while (IsLeaving(*fill)) co_await NextFrame(grid.Life());
    if (!std::ranges::all_of(fill->Moves, isOver)) fill->CancellationToken().ThrowIfCancelled();
}

bool FillAnimation::IsLeaving(const FillChange& fill) const
{
    return !_leaving.empty() &&
           std::ranges::any_of(fill.Moves, [&](const MoveData& move) { return _leaving.contains(&move); });
}

std::vector<PieceInstanceId> FillAnimation::GetPiecesToBeCreatedInThisFill(const FillChange& fill)
{
    std::vector<PieceInstanceId> pieces;
    auto add = [&](std::span<const NewPieceData> created) {
        for (const NewPieceData& piece : created) pieces.push_back(piece.InstanceId);
    };
    for (const MergeChange* merge : fill.GetSubChangesOfType<MergeChange>(false))
        pieces.push_back(merge->CreatedBooster.InstanceId);
    for (const DestroyChange* destroy : fill.GetSubChangesOfType<DestroyChange>(false))
        add(destroy->GetAllPiecesToCreate());
    for (const DamageChange* damage : fill.GetSubChangesOfType<DamageChange>(false))
        add(damage->GetAllPiecesToCreate());
    add(fill.PiecesToCreate);
    return pieces;
}

void FillAnimation::ClearPreviousMoves(bool clearAll)
{
    _pendingMoves.clear();
    _pendingCreates.clear();
    _piecesToBeCreated.clear();
    _leftoverSteps.clear();
    if (clearAll) _movingPieceDic.clear();
}

// ---- every frame ----

void FillAnimation::PrepareForFill(const GridView& grid)
{
    _entryCells.clear();
    auto enterBelow = [&](int x, int y) { _entryCells.push_back({x, GetFirstRowInColumn(grid, x, y)}); };
    for (int x = 0; x < grid.Width(); ++x) enterBelow(x, 0);
    for (const auto& cell : grid.GetCells())
        if (cell->IsDropper) enterBelow(cell->Coord.X, cell->Coord.Y);
    if (_lastPieceInColumns.size() != size_t(grid.Width())) _lastPieceInColumns.assign(size_t(grid.Width()), {});

    _creators.clear();
    _exchanges.clear();
    auto note = [&](Change* change) {
        auto* destroy = As<DestroyChange>(change);
        bool isEarlier = destroy && &destroy->GetRoot() != grid.PlayingTree().back().get();
        if (isEarlier && !destroy->GetAllPiecesToCreate().empty()) _creators.push_back(destroy);
        bool isExchange = change->Type == ChangeType::ValidMove || change->Type == ChangeType::BackwardMove;
        if (isExchange && change->Status == PlayStatus::Playing) _exchanges.push_back(As<SwapChange>(change));
    };
    for (const auto& tree : grid.PlayingTree())
    {
        note(tree.get());
        std::ranges::for_each(grid.PlayingTreeSubChanges(*tree), note);
    }
}

void FillAnimation::ProcessPendingChanges(GridView& grid)
{
    if (!ShouldRunFillAnimation()) return;
    PrepareForFill(grid);
    Kept kept;
    for (size_t i = 0; i < _pendingMoves.size();)
    {
        MovePointer move = _pendingMoves[i];
        // The board model draws the new pieces of a column one after the other, wherever in it they come in.
        bool isNew = !move->PieceToMove.Index;
        bool isInTurn = !isNew || !kept.Columns.contains(move->Destination.X);
        if (!isInTurn) kept.Keep(move->Destination);
        if (!isInTurn || !PrepareMove(grid, *move, kept))
        {
            if (isNew && move->Status == PlayStatus::NotPlayed) kept.Columns.insert(move->Destination.X);
            if (!isNew && WillCome(grid, move->PieceToMove)) kept.Keep(*move->PieceToMove.Index);
            ++i;
            continue;
        }
        _pendingMoves.erase(_pendingMoves.begin() + ptrdiff_t(i));
        move->Status = PlayStatus::Playing;
        PlayMove(grid, move).Forget();
    }
}

// Whether an earlier move of the player has still to bring the piece to the cell from which it falls. That cell is kept
// for it meanwhile.
bool FillAnimation::WillCome(const GridView& grid, const PiecePointer& piece)
{
    return !grid.AlreadyForceDestroyed.contains(piece.Id.Value) &&
           (grid.GetPiece(piece.Id) || WillPieceToBeCreating(grid, piece, {}));
}

// Brings in the piece, or takes it from the move that it is still on. False when the move must wait or has become
// needless. One that waits keeps its piece, its destination or both from the moves behind it in the list.
bool FillAnimation::PrepareMove(GridView& grid, MoveData& move, Kept& kept)
{
    PieceInstanceId id = move.PieceToMove.Id;
    Vector2Int destination = move.Destination;
    auto keepPiece = [&] {
        kept.Keep(id);
        return false;
    };
    auto keepDestination = [&] {
        kept.Keep(destination);
        return false;
    };

    if (kept.Has(destination)) return keepPiece();
    if (grid.AlreadyForceDestroyed.contains(id.Value))
    {
        move.Status = PlayStatus::Completed;
        return false;
    }
    if (IsClosed(grid.GetCell(PiecePointer{{}, destination}))) return keepPiece();

    PieceViewHandle piece = grid.GetPiece(id);
    if (!piece) piece = Spawn(grid, move);
    if (!piece)
        return _piecesToBeCreated.contains(id.Value) || WillPieceToBeCreating(grid, {id, {}}, {}) ? keepDestination()
                                                                                                  : false;
    if (kept.Has(id) || (_lastRoot && grid.IsShuffledBefore(*_lastRoot, id))) return keepDestination();
    if ((move.PieceToMove.Index && piece->Coord() != *move.PieceToMove.Index) || IsChangingPlaces(id))
    {
        kept.Keep(id);
        return keepDestination();
    }
    auto running = _movingPieceDic.find(id.Value);
    bool isMoving = running != _movingPieceDic.end();
    if (isMoving && (!running->second->CanOverride || running->second->Canceled)) return keepDestination();
    if (IsCreationInTheWay(destination) || IsDestructionInTheWay(grid, move)) return keepDestination();
    if (isMoving) running->second->Canceled = true;
    return true;
}

bool FillAnimation::IsClosed(const CellView& cell)
{
    PieceViewHandle top = cell.Top();
    return cell.IsMiddleReserved() || cell.IsAwaited() || cell.Middle() || cell.StopFill ||
           (top && top->IsMiddleBlocker());
}

bool FillAnimation::IsCreationInTheWay(Vector2Int destination) const
{
    return _lastRoot && std::ranges::any_of(_lastRoot->SubChanges(), [&](const Change* change) {
        const auto* creation = As<CreatePieceChange>(change);
        return creation && creation->Piece.Layer == PieceLayer::Middleground && creation->Piece.Index == destination &&
               (creation->Status == PlayStatus::NotPlayed || creation->Status == PlayStatus::Pending);
    });
}

static bool IsStillToLeave(const GridView& grid, DestroyChange& destroy, Vector2Int destination)
{
    if (destroy.Status == PlayStatus::Completed || destroy.CancellationToken().IsCancelled()) return false;
    return std::ranges::any_of(destroy.GetAllPiecesToCreate(), [&](const NewPieceData& piece) {
        return piece.Layer == PieceLayer::Middleground && piece.Index == destination &&
               !destroy.IsNeverCreated(piece.InstanceId) && !grid.IsValid(piece.InstanceId);
    });
}

// Whether a destroyed piece has still to leave something in the destination, and somebody to remove that, before this
// piece falls there: in an earlier move of the player, or earlier in the same one.
bool FillAnimation::IsDestructionInTheWay(const GridView& grid, const MoveData& move) const
{
    auto isInTheWay = [&](DestroyChange* destroy) { return IsStillToLeave(grid, *destroy, move.Destination); };
    return std::ranges::any_of(_creators, isInTheWay) || std::ranges::any_of(move.DestroyChanges(), isInTheWay);
}

// Whether an earlier swap still moves the piece. That ends first, since all that waits to fall belongs to the player's
// last move.
bool FillAnimation::IsChangingPlaces(PieceInstanceId piece) const
{
    return std::ranges::any_of(_exchanges, [&](const SwapChange* exchange) {
        return exchange->Swaps && std::ranges::any_of(*exchange->Swaps, [&](const SwapData& swap) {
            return swap.From.Id == piece || swap.To.Id == piece;
        });
    });
}

bool FillAnimation::IsMovePending(PieceInstanceId piece) const
{
    return std::ranges::any_of(_pendingMoves, [&](const MovePointer& move) { return move->PieceToMove.Id == piece; });
}

// ---- new pieces ----

// Above the board, hidden by the masks there, and about as fast as the one before it.
PieceViewHandle FillAnimation::Spawn(GridView& grid, const MoveData& move)
{
    auto data = std::ranges::find(_pendingCreates, move.PieceToMove.Id, &NewPieceData::InstanceId);
    if (data == _pendingCreates.end() || std::ranges::find(_entryCells, move.Destination) == _entryCells.end())
        return {};
    const Vector2Int index = data->Index;
    PieceViewHandle piece = grid.CreateFreePiece(*data);
    _pendingCreates.erase(data);  // once
    piece->Owner().SetPosition(grid.GetWorldPosition(index + Vector2Int{0, -1}, PieceLayer::Middleground));
    piece->SetMask(true);

    PieceViewHandle& last = _lastPieceInColumns[size_t(index.X)];
    CellView* below = grid.GetCell(index + Vector2Int{0, 1});
    PieceViewHandle before = last || !below ? last : below->Middle();
    piece->SetVelocity(
        before ? std::max(before->Velocity() - _delayBetweenSpawn * _gravity, 0.f) : piece->StartingVelocity());
    last = piece;
    return piece;
}

// ---- one piece on its way ----

// Gives back what a move has reserved, however the move ends.
class FillAnimation::MoveGuard
{
public:
    MoveGuard(FillAnimation& fill, MovePointer move) : _fill(fill), _move(std::move(move))
    {
        _fill._leaving.insert(_move.get());
    }
    MoveGuard(const MoveGuard&) = delete;
    ~MoveGuard()
    {
        HasLeft();
        if (Piece) Piece->IsMovingByFill = false;
        if (Piece && !Moving->Canceled) Piece->SetMask(false);  // else its next move begins behind them
        auto own = _fill._movingPieceDic.find(_move->PieceToMove.Id.Value);
        if (Moving && own != _fill._movingPieceDic.end() && own->second == Moving) _fill._movingPieceDic.erase(own);
        _move->Status = PlayStatus::Completed;
    }
    void HasLeft() { _fill._leaving.erase(_move.get()); }

    PieceViewHandle Piece;
    std::shared_ptr<MovingPieceData> Moving;

private:
    FillAnimation& _fill;
    MovePointer _move;
};

// A booster often falls as soon as it is made, and goes on growing meanwhile.
static bool IsAppearing(const PieceView& piece)
{
    const PieceAnimationController* controller = piece.AnimationController();
    return controller && controller->CurrentState() == PieceAnimation::Start;
}

static bool FallsThroughGap(const GridView& grid, Vector2Int from, Vector2Int to)
{
    for (int y = from.Y + 1; y < to.Y; ++y)
        if (from.X == to.X && grid.GetCell(to.X, y)->IsNull) return true;
    return false;
}

Task<> FillAnimation::PlayMove(GridView& grid, MovePointer move)
{
    MoveGuard guard(*this, move);
    SetAnimationChanged(grid);
    const PieceInstanceId id = move->PieceToMove.Id;
    Ref<CellView> cell = grid.GetCell(PiecePointer{{}, move->Destination});
    if (PieceViewHandle there = cell->Middle(); there && !there->IsDestroyed)
        throw std::logic_error(
            "Middle slot is not available for piece. Cannot play move. Cell: " + move->Destination.ToString());
    CellView::Reservation reserved = cell->ReserveMiddleSlot();
    PieceViewHandle piece = grid.GetPiece(id);
    CancelToken use = piece->Owner().Use();  // the same piece may come back in another life of its view
    while (_movingPieceDic.contains(id.Value)) co_await NextFrame(use);

    guard.Moving = _movingPieceDic[id.Value] = std::make_shared<MovingPieceData>();
    SetAnimationChanged(grid);
    guard.Piece = piece;
    piece->IsMovingByFill = true;
    if (grid.Owner().Loop().Time() - piece->LastMoveTime() > 0.1)
    {
        piece->SetVelocity(piece->StartingVelocity());
        if (piece->Coord().X == move->Destination.X)
        {
            SetAnimationChanged(grid, _delayBetweenPieces);
            co_await DelayIfAny(_delayBetweenPieces, use);
        }
    }
    piece.ThrowIfNull();

    if (FallsThroughGap(grid, piece->Coord(), move->Destination)) piece->SetMask(true);
    grid.RemovePiece(piece);
    reserved.Release();
    cell->AddPiece(piece);
    guard.HasLeft();
    _motions->KillOf(piece->Owner());  // nothing else moves it from now on
    if (!IsAppearing(*piece)) Animate(piece, PieceAnimation::Fall);
    co_await Fall(grid, id, grid.GetWorldPosition(move->Destination, PieceLayer::Middleground), guard.Moving, use);
    if (!guard.Moving->Canceled && !IsMovePending(id)) Animate(piece, PieceAnimation::Sit);
}

// How far the piece can go that way before it touches the other.
static float GetRoomBefore(Vector2 here, Vector2 way, Vector2 other, float size)
{
    const Vector2 between = other - here;
    const float ahead = (between.X * way.X + between.Y * way.Y) / std::max(way.Length(), 0.001f);
    const float beside = between.SquaredLength() - ahead * ahead;  // the distance at which it passes by, squared
    const bool isInTheWay = ahead > 0 && beside < 0.98f * size * size;
    return isInTheWay ? ahead - std::sqrt(size * size - beside) : std::numeric_limits<float>::max();
}

// How far the piece can fall before it touches a slower one, which may come or go sideways.
float FillAnimation::GetRoomAhead(const GridView& grid, const PieceView& piece, Vector2 way)
{
    float room = std::numeric_limits<float>::max();
    for (int side : {0, -1, 1})
    {
        const CellView* cell = grid.GetCell(piece.Coord() + Vector2Int{side, 1});
        const PieceViewHandle next = cell ? cell->Middle() : PieceViewHandle();
        if (next && next->IsMovingByFill)
            room =
                std::min(room, GetRoomBefore(piece.Owner().Position(), way, next->Owner().Position(), grid.CellSize()));
    }
    return room;
}

// Ends in the frame in which it arrives, and leaves the rest of that step to the next move of the piece: a long way of
// many moves is one even fall.
Task<> FillAnimation::Fall(
    GridView& grid, PieceInstanceId id, Vector3 target, std::shared_ptr<MovingPieceData> moving, CancelToken use)
{
    const FrameLoop& loop = grid.Owner().Loop();
    PieceViewHandle piece = grid.GetPiece(id);
    const Vector3 start = piece->Owner().Position();
    const float oneCell = grid.CellSize() + 0.01f;
    float rest = 0;
    if (auto unspent = _leftoverSteps.extract(id.Value);
        !unspent.empty() && unspent.mapped().second + 1 >= loop.Frame())
        rest = unspent.mapped().first;
    for (;;)
    {
        SetAnimationChanged(grid);
        float seconds = float(loop.Delta());
        piece->SetVelocity(piece->Velocity() + seconds * _gravity);
        float step = std::max(seconds * piece->Velocity(), 0.f) + std::exchange(rest, 0.f);
        Vector3 here = piece->Owner().Position(), way = target - here;
        float left = way.Length();
        if (float room = GetRoomAhead(grid, *piece, way); room < step)
        {
            step = std::max(room, 0.f);
            piece->SetVelocity(std::max(step / std::max(seconds, 0.001f), piece->StartingVelocity()));
        }
        if (left <= step + 0.01f)
        {
            piece->Owner().SetPosition(target);
            if (IsMovePending(id)) _leftoverSteps[id.Value] = {std::max(step - left, 0.f), loop.Frame()};
            co_return;
        }
        here += way * (step / left);
        piece->Owner().SetPosition(here);
        moving->CanOverride |= std::abs(start.Y - target.Y) > oneCell && std::abs(start.Y - here.Y) > oneCell;
        co_await NextFrame(use);
        if (moving->Canceled) co_return;
    }
}
