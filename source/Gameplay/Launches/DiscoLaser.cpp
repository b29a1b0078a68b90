#include "Gameplay/Launches/DiscoLaser.h"
#include "Common/Sound/VibrationController.h"
#include "Gameplay/Launches/LaserController.h"
#include "Gameplay/Pieces/Effects/CustomEffectFactory.h"
#include "Gameplay/Visual/AnimationHandler.h"

using namespace Core;

void DiscoLaser::Fields(FieldList& f)
{
    f.FIELDS(_delayBetweenLaser, _withBooster);
    f("_dimmer", _dimmerTemplate);
}

void DiscoLaser::Created()
{
    if (auto* view = Owner().Find<PieceView>())
        view->BackToPool.Subscribe(Life(), [this](const PieceReturned&) { DisposeLaser(); });
}

void DiscoLaser::PrepareLaser(GridView& grid, const PieceViewHandle& disco)
{
    DisposeLaser();
    _dimmer = BoardDimmer::Dim(_dimmerTemplate, grid.Owner());
    Light(disco);
}

void DiscoLaser::Light(const PieceViewHandle& piece)
{
    if (_dimmer) _dimmer->Light(piece);
}

void DiscoLaser::DisposeLaser()
{
    if (_dimmer) std::exchange(_dimmer, {})->End();
    for (const Ref<PooledEffect>& beam : std::exchange(_beams, {}))
        if (beam) beam->Owner().Get<LaserController>().FadeAway().Forget();
}

bool DiscoLaser::IsLaserValid(const GridView& grid, const LaunchChange& launch, const DestroyChange& target) const
{
    auto created = target.GetAllPiecesToCreate();
    if (_withBooster && (created.size() != 1 || grid.GetPieceType(created.front().Id) != PieceType::Booster))
        return false;
    PieceViewHandle piece = grid.GetPiece(target.Piece.Id);
    if (!piece || !grid.GetPiece(launch.BoosterPiece.Id)) return false;
    using enum PieceId;
    constexpr std::array plain{Blue, Green, Yellow, Red, Purple, Orange};
    return std::ranges::find(plain, piece->Id()) != plain.end();
}

Task<> DiscoLaser::PlayLaser(GridView& grid, LaunchPointer launch)
{
    PrepareLaser(grid, grid.GetPiece(launch->BoosterPiece.Id));
    std::vector<Task<>> beams;
    for (DestroyChange* target : launch->GetSubChangesOfType<DestroyChange>(false))
    {
        if (!IsLaserValid(grid, *launch, *target)) continue;
        beams.push_back(PlayOneLaser(grid, launch, Share(target)));
        co_await DelayIfAny(_delayBetweenLaser, grid.Life());
    }
    co_await All(std::move(beams));
    DisposeLaser();
}

// The laser ends where its target stands now.
Task<> DiscoLaser::PlayOneLaser(GridView& grid, LaunchPointer launch, DestroyPointer target)
{
    if (!IsLaserValid(grid, *launch, *target)) co_return;
    PieceViewHandle disco = grid.GetPiece(launch->BoosterPiece.Id), piece = grid.GetPiece(target->Piece.Id);
    CustomEffectFactory* effects = disco->EffectFactory();
    PooledEffect* effect = effects ? effects->Create(EffectType::Laser) : nullptr;
    if (!effect) co_return;
    _beams.emplace_back(*effect);
    auto& beam = effect->Owner().Get<LaserController>();
    beam.ResetTrail();
    co_await beam.PlayLaser(disco->Owner().Position(), piece->Owner().Position(), launch->CancellationToken()).Ended();
    if (!piece) co_return;
    if (auto* vibration = Owner().In().Find<VibrationController>()) vibration->Vibrate(VibrationReason::DiscoGetPiece);
    Light(piece);
    AnimationHandler::Animate(piece, PieceAnimation::Selected, launch->CancellationToken());
}
