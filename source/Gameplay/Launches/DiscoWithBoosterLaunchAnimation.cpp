#include "Gameplay/Launches/DiscoWithBoosterLaunchAnimation.h"
#include "Gameplay/Launches/TargetHold.h"
#include "Gameplay/Visual/ActiveDiscoCounts.h"

using namespace Core;

void DiscoWithBoosterLaunchAnimation::Fields(FieldList& f)
{
    PieceLaunchAnimationHandler::Fields(f);
    f.FIELDS(_delayBetweenLaser, _launchSFX);
}

Task<> DiscoWithBoosterLaunchAnimation::Launch(
    GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside)
{
    auto playing = launch->MarkPlaying();
    co_await WaitForAffectedPieces(grid, launch);
    grid.SetAnimationChanged();
    auto conversions = std::make_shared<Tasks>();
    co_await Convert(grid, launch, booster, conversions, beside);
    beside->push_back(PlayFills(grid, *launch));
    co_await All(std::move(*conversions));
    if (auto* laser = Owner().Find<DiscoLaser>()) laser->DisposeLaser();

    Tasks launches;
    for (Change* change : launch->SubChanges())
    {
        if (change->Type != ChangeType::Launch) continue;
        launches.push_back(Handlers().PlayInParallel(grid, {&change, 1}));
        co_await Pause(grid, 0.1);
    }
    co_await All(std::move(launches));
    grid.SetAnimationChanged();
}

// No piece falls before the lasers have reached all their targets.
Task<> DiscoWithBoosterLaunchAnimation::Convert(GridView& grid, LaunchPointer launch, PieceViewHandle booster,
    std::shared_ptr<Tasks> conversions, std::shared_ptr<Tasks> beside) const
{
    auto* counts = Find<ActiveDiscoCounts>();
    TargetHold hold(Find<VisualLockedPieces>(), launch->BoosterPiece, counts ? &counts->DiscoWithBooster : nullptr);
    hold.LockTargets(grid, *launch);
    React(CharacterAnimation::Happy);
    co_await WaitForAnimation(grid, booster, *launch, PieceAnimation::PreLaunch);
    if (auto* laser = Owner().Find<DiscoLaser>()) laser->PrepareLaser(grid, booster);
    AnimationHandler::Animate(booster, PieceAnimation::Launch, launch->CancellationToken());
    if (_launchSFX) _launchSFX->PlayForget();

    for (DestroyChange* target : launch->GetSubChangesOfType<DestroyChange>(false))
    {
        conversions->push_back(ConvertOne(grid, launch, Share(target)));
        co_await Pause(grid, _delayBetweenLaser);
    }
    beside->push_back(PlayAll(grid, *launch, TypeQuery::With(ChangeType::Damage)));
    co_await WaitForAnimation(grid, booster, *launch, PieceAnimation::PostLaunch);
    beside->push_back(PlayDestroy(grid, booster, launch));
}

Task<> DiscoWithBoosterLaunchAnimation::ConvertOne(
    GridView& grid, LaunchPointer launch, DiscoLaser::DestroyPointer target) const
{
    auto* laser = Owner().Find<DiscoLaser>();
    if (laser) co_await laser->PlayOneLaser(grid, launch, target).Ended();
    Vibrate(VibrationReason::DiscoCreateBooster);
    Change* one = target.get();
    co_await Handlers().PlayInParallel(grid, {&one, 1});
    if (laser)
        for (const NewPieceData& created : target->GetAllPiecesToCreate())
            laser->Light(grid.GetPiece(created.InstanceId));
}
