#include "Gameplay/Launches/DiscoDiscoLaunchAnimation.h"
#include "Engine/Motion/Tween.h"
#include "Gameplay/Launches/BoardDimmer.h"
#include "Gameplay/Visual/ActiveDiscoCounts.h"

using namespace Core;

void DiscoDiscoLaunchAnimation::Fields(FieldList& f)
{
    BlastLaunchAnimation::Fields(f);
    f.FIELDS(_dimmer);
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
    const Motion flight = Move(booster->Owner(), centre, 1, {.Curve = OutBack}).KillWith(booster->Owner().Use());
    co_await WaitForAnimation(grid, booster, *launch, PieceAnimation::PreLaunch);
    co_await flight.Done();
    Vibrate(VibrationReason::DiscoDisco);
    if (dimming.Dimmer) dimming.Dimmer->Open(centre);
    SendScreenWave(centre);
}
