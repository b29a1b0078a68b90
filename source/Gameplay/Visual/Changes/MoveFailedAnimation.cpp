#include "Gameplay/Visual/Changes/MoveFailedAnimation.h"
#include "Engine/Motion/Tween.h"

using namespace Core;

void MoveFailedAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f.FIELDS(_moveSFX);
}

Task<> MoveFailedAnimation::Play(GridView& grid, std::shared_ptr<MoveFailedChange> move)
{
    auto beside = std::make_shared<Tasks>();
    beside->push_back(PlayInParallel(grid, move->SubChanges()));
    return PlayBeside(grid, Show(grid, move), beside);
}

Task<> MoveFailedAnimation::Show(GridView& grid, std::shared_ptr<MoveFailedChange> move) const
{
    auto playing = move->MarkPlaying();
    SetAnimationChanged(grid);
    CellView* from = grid.GetCell(grid.GetIndex(move->From()));
    CellView* to = grid.GetCell(grid.GetIndex(move->To()));
    PlayForget(_moveSFX);
    if (_vibration) _vibration->Vibrate(VibrationReason::MoveFailed);
    if (!from && !to)
    {
        Log::Warning("Failed to find move failed piece");
        co_return;
    }
    PieceViewHandle piece = from ? from->Middle() : to->Middle();
    if (!piece)
    {
        Log::Warning("Failed to find move failed piece view");  // the piece went while the finger was on its way
        co_return;
    }
    Animate(piece, PieceAnimation::MoveFailed, move->CancellationToken());
    Vector3 home = grid.GetWorldPosition(piece->Coord(), PieceLayer::Middleground);
    // The nudge ends where it begins.
    if (piece->IsMovingByFill || Vector2(piece->Owner().Position() - home).Length() > 0.01f) co_return;
    Vector3 way = grid.GetWorldPosition(grid.GetIndex(move->To()), PieceLayer::Middleground) -
                  grid.GetWorldPosition(grid.GetIndex(move->From()), PieceLayer::Middleground);
    SetAnimationChanged(grid, TotalTime);
    CancelSource over(piece->Owner().Use(), move->CancellationToken());
    co_await Punch(piece->Owner(), Property::Position, way * 0.2f, TotalTime, 1, 0).KillWith(over.Token()).Done();
}
