#include "Gameplay/Launches/PropellerInSkyAnimation.h"
#include "Engine/Motion/Tween.h"
#include "Framework/Utility/CatmullRomCurve.h"
#include "Gameplay/Launches/TargetHold.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"

using namespace Core;

void PropellerInSkyAnimation::Fields(FieldList& f)
{
    PieceLaunchAnimationHandler::Fields(f);
    f.FIELDS(_propellerCurveFactor, _propellerSpeed, _postLaunchDelayMillisecond, _normalPieceSFX, _flightSFX);
}

Task<> PropellerInSkyAnimation::Launch(
    GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside)
{
    auto playing = launch->MarkPlaying();
    grid.SetAnimationChanged();
    ApplyCoinTarget(grid, *launch, booster);
    TargetHold hold(_visualLockedPieces, launch->BoosterPiece);
    // The propellers of a pair rise one after the other, the uppermost first.
    int rank = 0;
    if (launch->IsPropellerPropeller && launch->Parent)
    {
        auto siblings = launch->Parent->SubChanges();
        rank = int(std::ranges::find(siblings, launch.get()) - siblings.begin()) + 1;
        if (booster) booster->SetLayerAndOrder("Effects", 100 - 20 * rank);
    }
    auto around = std::make_shared<Changes>(launch->SubChanges().begin(), launch->SubChanges().end());
    Changes there;
    CancelSource drifting(grid.Life());
    CellView* target = FindTarget(grid, *launch);
    if (target)
    {
        hold.Lock(target->Coord);
        Drift(booster, drifting.Token()).Forget();
        there = RemoveDestinationChanges(grid, *launch->TargetPiece, *around);
    }
    co_await PlayAround(grid, around, beside);
    PlayNormalPieceSFX(grid, *launch, _normalPieceSFX);
    if (rank > 0) co_await Pause(grid, 0.1 * rank);

    co_await WaitForAnimation(grid, booster, *launch, PieceAnimation::PreLaunch);
    AnimationHandler::Animate(booster, PieceAnimation::Launch, launch->CancellationToken());
    beside->push_back(Handlers().PlayInParallel(grid, *around, Fills()));
    if (target)
    {
        drifting.Cancel();
        co_await FlyTo(grid, launch, booster);
        PieceViewHandle struck = target->Middle();
        if (_normalPieceSFX && struck && struck->Type() == PieceType::Normal) _normalPieceSFX->PlayForget();
        beside->push_back(Handlers().PlayInParallel(grid, there));
    }
    else co_await WaitForAnimation(grid, booster, *launch, PieceAnimation::PostLaunch);
    co_await ExternalWait(grid, booster, *launch, PieceAnimation::Destroy);
    beside->push_back(PlayDestroy(grid, booster, launch));
}

// Boosters that it sets off go one by one, the last first.
Task<> PropellerInSkyAnimation::PlayAround(
    GridView& grid, std::shared_ptr<Changes> around, std::shared_ptr<Tasks> beside) const
{
    for (size_t i = around->size(); i-- > 0;)
    {
        Change* change = (*around)[i];
        if (change->Type != ChangeType::Launch) continue;
        beside->push_back(Handlers().PlayInParallel(grid, {&change, 1}));
        co_await Pause(grid, 0.2);
        around->erase(around->begin() + ptrdiff_t(i));
    }
    beside->push_back(Handlers().PlayInParallel(grid, *around, TypeQuery::With(ChangeType::Damage)));
    beside->push_back(Handlers().PlayInParallel(grid, *around, TypeQuery::With(ChangeType::Destroy)));
}

// ---- the target ----

CellView* PropellerInSkyAnimation::FindTarget(const GridView& grid, const LaunchChange& launch)
{
    if (!launch.TargetPiece) return nullptr;
    if (launch.TargetPiece->Index) return grid.GetCell(*launch.TargetPiece->Index);
    PieceViewHandle piece = grid.GetPiece(*launch.TargetPiece);
    return piece ? grid.GetCell(piece->Coord()) : nullptr;
}

static std::optional<Vector2Int> PlaceOf(const Change& change)
{
    if (const auto* destroy = As<DestroyChange>(&change)) return destroy->Piece.Index;
    if (const auto* damage = As<DamageChange>(&change)) return damage->Piece.Index;
    if (const auto* launch = As<LaunchChange>(&change)) return launch->BoosterPiece.Index;
    if (const auto* creation = As<CreatePieceChange>(&change)) return creation->Piece.Index;
    return {};
}

PropellerInSkyAnimation::Changes PropellerInSkyAnimation::RemoveDestinationChanges(
    const GridView& grid, const PiecePointer& target, Changes& changes)
{
    const CellView* cell = target.Index ? grid.GetCell(*target.Index) : nullptr;
    auto isElsewhere = [&](const Change* change) {
        auto place = PlaceOf(*change);
        return !place || (place != target.Index && !IsCorrespondTo(cell, *place));
    };
    auto first = std::stable_partition(changes.begin(), changes.end(), isElsewhere);
    Changes there(first, changes.end());
    changes.erase(first, changes.end());
    return there;
}

// Whether the piece that stands in the cell covers that place too.
bool PropellerInSkyAnimation::IsCorrespondTo(const CellView* cell, Vector2Int coord)
{
    PieceViewHandle piece = cell ? cell->Middle() : PieceViewHandle();
    if (!piece) return false;
    const PieceView& root = piece->Root ? *piece->Root : *piece;
    auto isThere = [&](const Ref<PieceView>& part) { return part && part->Coord() == coord; };
    bool isLarge = piece->Root || !root.ChildrenPieces.empty() || !root.VisualChildrens.empty();
    return isLarge && (root.Coord() == coord || std::ranges::any_of(root.ChildrenPieces, isThere) ||
                          std::ranges::any_of(root.VisualChildrens, isThere));
}

// ---- the flight ----

Task<> PropellerInSkyAnimation::Drift(PieceViewHandle booster, CancelToken flying) const
{
    co_await Delay(0.1, flying);
    if (!booster || !_random) co_return;
    const FrameLoop& loop = Owner().Loop();
    const double until = loop.Time() + _random->NextFloat();
    float speed = _random->NextFloat(0.5f, 1.5f);
    if (_random->Next(1, 3) == 2) speed = -speed;
    const float depth = -_random->NextFloat();
    while (booster && loop.Time() < until)
    {
        Vector3 place = booster->Owner().Position();
        booster->Owner().SetPosition({place.X + speed * float(loop.Delta()), place.Y, depth});
        co_await NextFrame(flying);
    }
}

// When the target does not come, the propeller flies all the same.
Task<> PropellerInSkyAnimation::WaitForTarget(GridView& grid, LaunchPointer launch) const
{
    auto isThere = [&] {
        const PiecePointer& target = *launch->TargetPiece;
        const CellView* cell = FindTarget(grid, *launch);
        bool isTaken = false;
        if (cell) cell->ForEachPiece([&](const PieceViewHandle&) { isTaken = true; });
        return isTaken || grid.IsValid(target, true) || target.Id == launch->BoosterPiece.Id;
    };
    constexpr int MostFrames = 240;
    for (int frame = 0; frame < MostFrames && !isThere(); ++frame)
    {
        grid.SetAnimationChanged();
        co_await NextFrame(grid.Life());
    }
}

Task<> PropellerInSkyAnimation::FlyTo(GridView& grid, LaunchPointer launch, PieceViewHandle booster) const
{
    co_await Pause(grid, (_random ? _random->Next(0, 100) : 0) / 1000.0);
    co_await WaitForTarget(grid, launch);
    CellView* target = FindTarget(grid, *launch);
    if (!booster || !target) co_return;

    SceneObject& flying = booster->Owner();
    const Vector3 end = grid.GetWorldPosition(target->Coord, PieceLayer::Middleground);
    auto way = CatmullRomCurve::GetTwoPointCurve(
        flying.Position(), end, _random && _random->NextFloat() > 0.5f, _propellerCurveFactor);
    booster->SetLayerAndOrder("Effects", 0);  // over everything
    if (_flightSFX) _flightSFX->PlayForget();
    const Motion flight =
        Follow(flying, {way.begin() + 1, way.end()}, _propellerSpeed, {.Curve = InQuart, .BySpeed = true})
            .KillWith(flying.Use());  // or it would carry away the next propeller that gets this view
    const double length = flight.Length(), dive = std::max(0.0, length - _postLaunchDelayMillisecond / 1000.0);
    grid.SetAnimationChanged(std::min(length, 3.0));
    co_await DelayIfAny(dive, grid.Life());
    const Task<> diving = ExternalWait(grid, booster, *launch, PieceAnimation::PostLaunch);
    AnimationHandler::Animate(booster, PieceAnimation::PostLaunch, launch->CancellationToken());
    co_await flight.Done();
    co_await diving;
}

// Waits for as long as the template lets others wait for that animation.
Task<> PropellerInSkyAnimation::ExternalWait(
    GridView& grid, const PieceViewHandle& booster, Change& launch, PieceAnimation state) const
{
    PieceAnimationController* controller = booster ? booster->AnimationController() : nullptr;
    if (!controller || controller->GetExternalDelay(state) == 0) return {};
    return Handlers().WaitForTask(grid, controller->ExternalWait(state, launch.CancellationToken()), grid.Life());
}
