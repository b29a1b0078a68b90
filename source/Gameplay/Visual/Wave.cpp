#include "Gameplay/Visual/Wave.h"

using namespace Core;

static Task<> Reach(GridView& grid, const AnimationHandler& handlers, std::shared_ptr<Change> hit,
    PieceViewHandle piece, double seconds, std::shared_ptr<const AudioPlayer> sound)
{
    if (seconds > 0)
    {
        grid.SetAnimationChanged(seconds);
        co_await Delay(seconds, grid.Life());
    }
    if (sound && piece && piece->Type() == PieceType::Normal) sound->PlayForget();
    Change* one = hit.get();
    co_await handlers.PlayInParallel(grid, {&one, 1});
}

Wave::Hits Wave::Play(GridView& grid, const AnimationHandler& handlers, const Change& blast) const
{
    auto reach = [&](Change& hit, const PiecePointer& pointer, float lead, std::shared_ptr<const AudioPlayer> sound) {
        PieceViewHandle piece = grid.GetPiece(pointer);
        double seconds = 0;
        if (piece && Speed > 0)
        {
            Vector2 way{float(piece->Coord().X) - Centre.X, float(piece->Coord().Y) - Centre.Y};
            seconds = std::max(way.Length() - lead, 0.f) / Speed;
        }
        return Reach(grid, handlers, Share(&hit), piece, seconds, std::move(sound));
    };
    Hits hits;
    for (auto* damage : blast.GetSubChangesOfType<DamageChange>(false))
        hits.Struck.push_back(reach(*damage, damage->Piece, DamageLead, {}));
    for (auto* destroy : blast.GetSubChangesOfType<DestroyChange>(false))
        hits.Struck.push_back(reach(*destroy, destroy->Piece, 0, NormalPieceSFX));
    for (auto* launch : blast.GetSubChangesOfType<LaunchChange>(false))
        hits.Launched.push_back(reach(*launch, launch->BoosterPiece, 0, {}));
    return hits;
}
