#include "Gameplay/Launches/BlastLaunchAnimation.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Motion/Tween.h"
#include "Gameplay/Launches/BoardDimmer.h"
#include "Gameplay/Visual/ActiveDiscoCounts.h"
#include "Gameplay/Visual/Wave.h"

using namespace Core;

void BlastLaunchAnimation::Fields(FieldList& f)
{
    PieceLaunchAnimationHandler::Fields(f);
    f("_speed", _speed)("_launchSFX", _launchSFX);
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

// ---- dynamite ----

int* DynamiteLaunchAnimation::Count() const
{
    auto* counts = Find<ActiveDiscoCounts>();
    return counts ? &counts->Dynamite : nullptr;
}

Vector2 DynamiteLaunchAnimation::GetCentre(const GridView&, const LaunchChange& launch) const
{
    Vector2Int centre = CentreOf(launch);
    return {float(centre.X), float(centre.Y)};
}

// ---- two discos ----

void DiscoDiscoLaunchAnimation::Fields(FieldList& f)
{
    BlastLaunchAnimation::Fields(f);
    f("_dimmer", _dimmer);
}

int* DiscoDiscoLaunchAnimation::Count() const
{
    auto* counts = Find<ActiveDiscoCounts>();
    return counts ? &counts->DiscoDisco : nullptr;
}

Vector2 DiscoDiscoLaunchAnimation::GetCentre(const GridView& grid, const LaunchChange&) const
{
    return {float(grid.Width() - 1) * 0.5f, float(grid.Height() - 1) * 0.5f};
}

Task<> DiscoDiscoLaunchAnimation::GetReady(GridView& grid, LaunchPointer launch, PieceViewHandle booster) const
{
    if (!booster) co_return;
    const Vector3 first = grid.GetWorldPosition({0, 0}, PieceLayer::Middleground);
    const Vector3 last = grid.GetWorldPosition({grid.Width() - 1, grid.Height() - 1}, PieceLayer::Middleground);
    const Vector3 centre = (first + last) * 0.5f;
    booster->SetLayerAndOrder("Effects", 0);
    const ScopedDimming dimming{BoardDimmer::Dim(_dimmer, grid.Owner())};
    grid.SetAnimationChanged(1);
    Motion flight = Move(booster->Owner(), centre, 1, {.Curve = OutBack});
    co_await WaitForAnimation(grid, booster, *launch, PieceAnimation::PreLaunch);
    co_await flight.Done();
    Vibrate(VibrationReason::DiscoDisco);
    if (dimming.Dimmer) dimming.Dimmer->Open(centre);
    auto* screen = Find<Screen>();
    if (Camera* camera = screen ? screen->Main() : nullptr) screen->Wave(camera->ToScreen(centre));
}
