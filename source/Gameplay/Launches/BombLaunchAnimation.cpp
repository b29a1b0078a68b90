#include "Gameplay/Launches/BombLaunchAnimation.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Visual/Wave.h"

using namespace Core;

void BombLaunchAnimation::Fields(FieldList& f)
{
    PieceLaunchAnimationHandler::Fields(f);
    f.FIELDS(_speed, _playLaunchAnimation, _shakeParams);
}

Task<> BombLaunchAnimation::Launch(
    GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside)
{
    const Vector2Int centre = CentreOf(*launch);
    auto playing = launch->MarkPlaying();
    grid.SetAnimationChanged();
    Task<> blast;
    if (_playLaunchAnimation)
    {
        co_await Swell(grid, launch, booster);
        blast = WaitForAnimation(grid, booster, *launch, PieceAnimation::Launch);
    }
    ApplyCoinTarget(grid, *launch, booster);

    Wave::Hits hits = Wave{.Centre = {float(centre.X), float(centre.Y)}, .Speed = _speed, .DamageLead = 1}.Play(
        grid, Handlers(), *launch);
    co_await NextFrame(grid.Life());
    beside->push_back(PlayFills(grid, *launch));
    co_await All(std::move(hits.Struck));
    co_await blast;
    beside->push_back(PlayDestroy(grid, booster, launch));
    co_await All(std::move(hits.Launched));
}

Task<> BombLaunchAnimation::Swell(GridView& grid, LaunchPointer launch, PieceViewHandle booster) const
{
    const bool isDouble = Id() == PieceId::BombBomb;
    if (isDouble) React(CharacterAnimation::BombBomb);
    co_await WaitForAnimation(grid, booster, *launch, PieceAnimation::PreLaunch);
    if (Id() != PieceId::BombMadeByDisco)  // of those there are many at once
    {
        Vibrate(VibrationReason::BoosterLaunch);
        if (booster) SendScreenWave(booster->Owner().Position());
        co_await Pause(grid, 0.2);
    }
    if (!isDouble) co_return;
    if (auto* shake = Find<PeriodicShake>()) shake->PlayShake(_shakeParams);
    Vibrate(VibrationReason::BombBomb);
}
