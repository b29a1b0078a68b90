#include "App/Gallery/Parts/Pieces/DiscoBoosterLaser.h"
#include "Engine/Data/Assets.h"
#include "Gameplay/Launches/LaserController.h"
#include "Gameplay/Visual/GridView.h"

void DiscoBoosterLaser::Fields(FieldList& f) { f.FIELDS(_laserController, _delayBetweenLaser); }

Task<> DiscoBoosterLaser::PlayLaser(GridView& grid, std::shared_ptr<Core::LaunchChange> launch, CancelToken token)
{
    const PieceViewHandle booster = grid.GetPiece(launch->BoosterPiece.Id);
    if (!booster) co_return;
    std::vector<Vector3> targets;
    for (const Core::DestroyChange* destroyed : launch->GetSubChangesOfType<Core::DestroyChange>(false))
        if (const PieceViewHandle piece = grid.GetPiece(destroyed->Piece.Id))
            targets.push_back(piece->Owner().Position());
    co_await PlayLaser(booster->Owner().Position(), std::move(targets), std::move(token));
}

Task<> DiscoBoosterLaser::PlayLaser(Vector3 from, std::vector<Vector3> targets, CancelToken token)
{
    std::vector<Task<>> beams;
    for (const Vector3& target : targets)
    {
        auto& beam = _laserController->Copy(Owner().In(), Owner()).Get<LaserController>();
        beams.push_back(beam.PlayLaser(from, target, token));
        co_await Delay(_delayBetweenLaser, Life());
    }
    co_await All(std::move(beams));
}
