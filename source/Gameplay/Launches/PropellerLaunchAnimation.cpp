#include "Gameplay/Launches/PropellerLaunchAnimation.h"

using namespace Core;

void PropellerLaunchAnimation::Fields(FieldList& f)
{
    PieceLaunchAnimationHandler::Fields(f);
    f.FIELDS(_normalPieceSFX);
}

Task<> PropellerLaunchAnimation::Launch(
    GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside)
{
    auto playing = launch->MarkPlaying();
    grid.SetAnimationChanged();
    ApplyCoinTarget(grid, *launch, booster);
    beside->push_back(PlayAll(grid, *launch, TypeQuery::With(ChangeType::Damage)));
    beside->push_back(PlayAll(grid, *launch, TypeQuery::With(ChangeType::Destroy)));
    PlayNormalPieceSFX(grid, *launch, _normalPieceSFX);

    co_await WaitForAnimation(grid, booster, *launch, PieceAnimation::PreLaunch);
    AnimationHandler::Animate(booster, PieceAnimation::Launch, launch->CancellationToken());
    beside->push_back(PlayFills(grid, *launch));
    co_await WaitForAnimation(grid, booster, *launch, PieceAnimation::PostLaunch);
    beside->push_back(PlayDestroy(grid, booster, launch));
    co_await Pause(grid, 0.05);
    beside->push_back(PlayAll(grid, *launch, TypeQuery::With(ChangeType::Launch)));
}
