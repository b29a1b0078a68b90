#include "Gameplay/Visual/Changes/DestroyAnimation.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Pieces/Health/PieceHealth.h"
#include "Gameplay/Visual/Changes/StruckPiece.h"
#include "Gameplay/Visual/Obstacles/OriginPicture.h"

using namespace Core;

Task<> DestroyAnimation::Play(GridView& grid, std::shared_ptr<DestroyChange> destroy)
{
    auto beside = std::make_shared<Tasks>();
    return PlayBeside(grid, Show(grid, destroy, beside), beside);
}

static CellView& CellOf(const GridView& grid, const NewPieceData& piece)
{
    return grid.GetCell(PiecePointer{{}, piece.Index});
}

// From some places things do not fly in a curve: they roll along the ground.
static bool SpreadsStraight(PieceId origin) { return origin == PieceId::Bush || origin == PieceId::Flower; }
static bool GrowsStraight(PieceId created)
{
    return created == PieceId::Grass01 || created == PieceId::Grass02 || created == PieceId::FlowerGrass;
}
static bool ComesFromElsewhere(const NewPieceData& piece) { return piece.Center && *piece.Center != piece.Index; }

Task<> DestroyAnimation::Show(
    GridView& grid, std::shared_ptr<DestroyChange> destroy, std::shared_ptr<Tasks> beside) const
{
    auto playing = destroy->MarkPlaying();
    SetAnimationChanged(grid);
    PieceViewHandle piece = co_await WaitForTurn(grid, destroy);
    std::vector<KeptSlot> slots;
    if (piece) slots = KeepCells(grid, *destroy);
    if (!piece || !Take(grid, *destroy, piece))  // there is nothing to destroy, but what follows concerns others
    {
        beside->push_back(PlayInParallel(grid, destroy->SubChanges()));
        co_return;
    }

    bool isStraight = SpreadsStraight(piece->Id());
    std::vector<PieceViewHandle> parts;
    for (const Ref<PieceView>& part : piece->VisualChildrens)
        if (part) parts.emplace_back(*part);
    Origin origin = co_await Leave(grid, destroy, piece);
    // The parts of a piece go with it. Usually each has its own part in the tree; the player's next move may have taken
    // that back.
    for (const PieceViewHandle& part : parts)
    {
        if (IsStillToCome<DestroyChange>(grid, part.InstanceId)) continue;
        if (part) ApplyGoalChange(*destroy, part);
        grid.DestroyPiece(part);
    }
    beside->push_back(PlayInParallel(grid, destroy->SubChanges()));
    for (size_t i = 0; i < slots.size(); ++i)
    {
        NewPieceData created = destroy->GetAllPiecesToCreate()[i];
        isStraight |= ComesFromElsewhere(created) && GrowsStraight(created.Id);
        co_await Create(grid, destroy, created, std::move(slots[i]), isStraight, origin);
    }
    SetAnimationChanged(grid);
}

// ---- before it goes ----

Task<PieceViewHandle> DestroyAnimation::WaitForTurn(GridView& grid, std::shared_ptr<DestroyChange> destroy) const
{
    PieceViewHandle piece = co_await WaitForArrival(grid, destroy, destroy->Piece);
    if (!piece) co_return PieceViewHandle();

    // Pieces hit by a match are destroyed after the match has played; only covers of the matched pieces break first.
    Change* parent = destroy->Parent;
    auto isBelow = [&](const PiecePointer& taken) { return taken.Index == piece->Coord(); };
    bool isLid =
        piece->Layer() == PieceLayer::Forground && parent && std::ranges::any_of(GetTakenPieces(*parent), isBelow);
    if (!isLid && parent && (parent->Type == ChangeType::Match || parent->Type == ChangeType::Merge))
        while (parent->Status != PlayStatus::Completed)
        {
            if (parent->Status != PlayStatus::Playing) parent->CancellationToken().ThrowIfCancelled();
            co_await NextFrame(destroy->CancellationToken());
        }
    piece.ThrowIfNull();
    co_await WaitForUncovered(grid, destroy, piece);

    // Hits come first. Those that will never be shown are not waited for.
    PieceHealth* health = piece->Health();
    auto isStillToBeHit = [&] {
        if (!health) return false;
        if (health->NeverDestroys()) return IsStillToCome<DamageChange>(grid, piece.InstanceId);
        return health->CurrentHealth > 1 && !destroy->ForceDestroy;
    };
    for (; isStillToBeHit(); piece.ThrowIfNull()) co_await NextFrame(destroy->CancellationToken());
    co_await WaitForCells(grid, destroy);
    piece.ThrowIfNull();
    destroy->CancellationToken().ThrowIfCancelled();
    co_return piece;
}

Task<> DestroyAnimation::WaitForCells(GridView& grid, std::shared_ptr<DestroyChange> destroy) const
{
    while (!AreCellsFree(grid, *destroy)) co_await NextFrame(destroy->CancellationToken());
}

bool DestroyAnimation::AreCellsFree(const GridView& grid, const DestroyChange& destroy)
{
    return std::ranges::all_of(destroy.GetAllPiecesToCreate(), [&](const NewPieceData& piece) {
        const CellView& cell = CellOf(grid, piece);
        if (piece.Layer == PieceLayer::Middleground && cell.IsMiddleReserved()) return false;
        if (piece.Layer == PieceLayer::Background && cell.IsBackgroundReserved()) return false;
        return !AreOthersFirst(grid, destroy, piece) && !IsCreatedBefore(grid, destroy, piece);
    });
}

// Whether another piece has yet to appear in this cell before this one.
bool DestroyAnimation::IsCreatedBefore(const GridView& grid, const DestroyChange& destroy, const NewPieceData& piece)
{
    return IsStillToCome<DestroyChange>(grid, [&](const DestroyChange& other) {
        return &other != &destroy &&
               std::ranges::any_of(other.GetAllPiecesToCreate(), [&](const NewPieceData& created) {
                   return created.Index == piece.Index && created.InstanceId.Value < piece.InstanceId.Value;
               });
    });
}

DestroyAnimation::KeptSlot::KeptSlot(CellView& cell, PieceLayer layer)
{
    if (layer == PieceLayer::Middleground)
    {
        _reservation = cell.ReserveMiddleSlot();
        _stopped = cell;
        cell.StopFill = true;
    }
    else if (layer == PieceLayer::Background) _reservation = cell.ReserveBackgroundSlot();
}

// One for each new piece. Two for one slot share the first one's.
std::vector<DestroyAnimation::KeptSlot> DestroyAnimation::KeepCells(const GridView& grid, const DestroyChange& destroy)
{
    std::vector<KeptSlot> slots;
    for (const NewPieceData& piece : destroy.GetAllPiecesToCreate())
    {
        CellView& cell = CellOf(grid, piece);
        bool isKept = (piece.Layer == PieceLayer::Middleground && cell.IsMiddleReserved()) ||
                      (piece.Layer == PieceLayer::Background && cell.IsBackgroundReserved());
        if (isKept) slots.emplace_back();
        else slots.emplace_back(cell, piece.Layer);
    }
    return slots;
}

// ---- it goes ----

bool DestroyAnimation::Take(GridView& grid, const DestroyChange& destroy, const PieceViewHandle& piece) const
{
    if (_vibration) _vibration->Vibrate(VibrationReason::PieceDestroy);
    if (piece->IsDestroyed)
    {
        Log::Error("{0} is being destroyed already", piece.ToString());
        return false;
    }
    piece->HitedChild = destroy.HitedChild;
    piece->IsDestroyed = true;
    grid.AlreadyForceDestroyed.insert(piece.InstanceId.Value);
    return true;
}

// Answers whether the piece itself counts.
bool DestroyAnimation::ApplyGoals(const GridView& grid, DestroyChange& destroy, const PieceViewHandle& piece) const
{
    const bool isCounted = ApplyGoalChange(destroy, piece);
    // The player's next move may have taken back hits that count for themselves.
    while (isCounted && piece->Type() == PieceType::Target && ApplyGoalChange(destroy, piece)) {}
    // What it releases on a board without room for it is collected at once.
    const PieceTemplate* rules = piece->Rules();
    if (rules && rules->InstantiateOnDestroy)
        while (ApplyGoalChange(destroy, rules->InstantiateOnDestroy->PieceIdRandom, *piece)) {}
    if (!isCounted && grid.IsGameEnded() && grid.IsFinalBoostersLaunched()) ApplyCoinGoalChange(destroy, *piece);
    return isCounted;
}

Task<DestroyAnimation::Origin> DestroyAnimation::Leave(
    GridView& grid, std::shared_ptr<DestroyChange> destroy, PieceViewHandle piece) const
{
    if (piece->Id() == PieceId::ShelfChild)
        co_await WaitForAnimation(grid, piece, PieceAnimation::PreDestroy, destroy->CancellationToken());
    // A curtain counts when it opens, not while the last pieces that it collects still fly to it.
    if (auto* controller = piece->AnimationController())
        co_await WaitForTask(grid, controller->WaitForSignal(PieceAnimation::Destroy, destroy->CancellationToken()),
            destroy->CancellationToken());
    piece.ThrowIfNull();
    const bool isCounted = ApplyGoals(grid, *destroy, piece);
    co_await WaitForAnimation(grid, piece, PieceAnimation::Destroy, destroy->CancellationToken());

    PieceView& view = *piece;
    PieceId kind = view.Id();
    Origin origin{view.FlightStart(), view.PieceIcon()};
    int delay =
        view.AnimationController() ? view.AnimationController()->GetExternalDelay(PieceAnimation::PostDestroy) : 0;
    Task<> removal = grid.RemovePieceData(piece, delay, destroy);

    // A piece that counts for a goal flies to its counter instead.
    bool fliesAway = view.Type() == PieceType::Normal && isCounted;
    Task<> leaving = fliesAway ? Task<>() : LeaveAfterwards(grid, destroy, piece);
    co_await WaitForTask(grid, All(leaving, removal), destroy->CancellationToken());
    if (fliesAway) grid.DestroyPieceObject(piece, piece.Get(), destroy);
    _counter.OnPieceDestroyed(kind, 1, origin.Place, origin.Icon);
    co_return origin;
}

Task<> DestroyAnimation::LeaveAfterwards(
    GridView& grid, std::shared_ptr<DestroyChange> destroy, PieceViewHandle piece) const
{
    PieceView& view = *piece;
    CancelToken use = view.Owner().Use();
    if (auto* controller = view.AnimationController())
        co_await controller->Play(PieceAnimation::PostDestroy, destroy->CancellationToken());
    if (!use.IsCancelled()) grid.DestroyPieceObject(piece, &view, destroy);
}

// ---- what it leaves behind ----

Task<> DestroyAnimation::Create(GridView& grid, std::shared_ptr<DestroyChange> destroy, NewPieceData piece,
    KeptSlot slot, bool isStraight, Origin origin) const
{
    while (CellOf(grid, piece).GetPieceByLayer(piece.Layer))
    {
        if (destroy->IsNeverCreated(piece.InstanceId)) co_return;
        co_await NextFrame(destroy->CancellationToken());
    }
    destroy->CancellationToken().ThrowIfCancelled();  // the level may have begun anew meanwhile
    slot.ReleaseSlot();
    PieceViewHandle view = grid.CreatePiece(piece, destroy->IsCreateFake);
    if (auto* picture = view->Owner().Find<OriginPicture>()) picture->Show(origin.Icon);
    SetAnimationChanged(grid);
    _counter.OnBoosterCreated(piece.Id, origin.Place, view->PieceIcon());
    Enter(grid, *destroy, piece, view, isStraight);
}

void DestroyAnimation::Enter(GridView& grid, DestroyChange& destroy, const NewPieceData& piece,
    const PieceViewHandle& view, bool isStraight) const
{
    if (ComesFromElsewhere(piece))
    {
        Vector3 from = grid.GetWorldPosition(*piece.Center, PieceLayer::Middleground);
        (isStraight ? PlayLinearMove(*view, from) : PlayCurveMove(*view, from)).Forget();
        Animate(view, PieceAnimation::CreatePiece, destroy.CancellationToken());
    }
    else Animate(view, PieceAnimation::Start, destroy.CancellationToken());
    if (!piece.UpdateTarget) return;
    TargetUpdate().Publish(
        {piece.TargetPieceId, piece.Layer, ViewGoalData(PieceInstanceId::None, -1), {}});  // one more to collect
}
