#include "Gameplay/Launches/BlastLaunchAnimation.h"
#include "Gameplay/Visual/Wave.h"

using namespace Core;

void BlastLaunchAnimation::Fields(FieldList& f)
{
    PieceLaunchAnimationHandler::Fields(f);
    f.FIELDS(_speed, _launchSFX);
}

Task<> BlastLaunchAnimation::Launch(
    GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside)
{
    auto playing = launch->MarkPlaying();
    co_await WaitForAffectedPieces(grid, launch);
    grid.SetAnimationChanged();
    TargetHold hold(Find<VisualLockedPieces>(), launch->BoosterPiece, Count());
    hold.LockTargets(grid, *launch);
    React(CharacterAnimation::DiscoDisco);
    co_await GetReady(grid, launch, booster);

    AnimationHandler::Animate(booster, PieceAnimation::Launch, launch->CancellationToken());
    if (_launchSFX) _launchSFX->PlayForget();
    beside->push_back(PlayFills(grid, *launch));
    Wave::Hits hits = Wave{.Centre = GetCentre(grid, *launch), .Speed = _speed}.Play(grid, Handlers(), *launch);
    co_await All(std::move(hits.Struck));
    co_await All(std::move(hits.Launched));
    co_await WaitForAnimation(grid, booster, *launch, PieceAnimation::PostLaunch);
    beside->push_back(PlayDestroy(grid, booster, launch));
}
