#include "Gameplay/Launches/DiscoLaunchAnimation.h"
#include "Gameplay/Launches/DiscoLaser.h"
#include "Gameplay/Launches/TargetHold.h"
#include "Gameplay/Visual/ActiveDiscoCounts.h"

using namespace Core;

void DiscoLaunchAnimation::Fields(FieldList& f)
{
    PieceLaunchAnimationHandler::Fields(f);
    f.FIELDS(_launchSFX, _normalPieceSFX);
}

Task<> DiscoLaunchAnimation::Launch(
    GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside)
{
    {
        auto playing = launch->MarkPlaying();
        co_await WaitForAffectedPieces(grid, launch);
        grid.SetAnimationChanged();
        auto taken = std::make_shared<Tasks>();
        co_await Take(grid, launch, booster, taken);
        co_await All(std::move(*taken));
    }
    grid.SetAnimationChanged();
    beside->push_back(PlayFills(grid, *launch));
}

Task<> DiscoLaunchAnimation::Take(
    GridView& grid, LaunchPointer launch, PieceViewHandle booster, std::shared_ptr<Tasks> beside) const
{
    auto* counts = Find<ActiveDiscoCounts>();
    TargetHold hold(Find<VisualLockedPieces>(), launch->BoosterPiece, counts ? &counts->Disco : nullptr);
    hold.LockTargets(grid, *launch);
    React(CharacterAnimation::Happy);
    const PieceAnimation colour = GetColour(grid, *launch);
    co_await WaitForAnimation(grid, booster, *launch, PieceAnimation::PreLaunch);

    AnimationHandler::Animate(booster, colour, launch->CancellationToken());
    if (_launchSFX) _launchSFX->PlayForget();
    co_await Pause(grid, 0.5);
    if (auto* laser = Owner().Find<DiscoLaser>())
        co_await Handlers().WaitForTask(grid, laser->PlayLaser(grid, launch), grid.Life());
    co_await Pause(grid, 0.3);

    ApplyCoinTarget(grid, *launch, booster);
    beside->push_back(PlayAll(grid, *launch, Hits()));
    co_await WaitForAnimation(grid, booster, *launch, PieceAnimation::PostLaunch);
    if (colour != PieceAnimation::Launch && _normalPieceSFX) _normalPieceSFX->PlayForget();
    beside->push_back(PlayDestroy(grid, booster, launch));
}

PieceAnimation DiscoLaunchAnimation::GetColour(const GridView& grid, const LaunchChange& launch)
{
    for (const auto* destroy : launch.GetSubChangesOfType<DestroyChange>(false))
    {
        PieceViewHandle piece = grid.GetPiece(destroy->Piece);
        if (!piece || piece->Type() != PieceType::Normal) continue;
        switch (piece->Id())
        {
        case PieceId::Blue: return PieceAnimation::LaunchBlue;
        case PieceId::Green: return PieceAnimation::LaunchGreen;
        case PieceId::Yellow: return PieceAnimation::LaunchYellow;
        case PieceId::Red: return PieceAnimation::LaunchRed;
        case PieceId::Purple: return PieceAnimation::LaunchPurple;
        default: return PieceAnimation::Launch;
        }
    }
    return PieceAnimation::Launch;
}
