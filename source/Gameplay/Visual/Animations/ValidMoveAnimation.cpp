#include "Gameplay/Visual/Animations/ValidMoveAnimation.h"

using namespace Core;

void ValidMoveAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f("_duration", _duration)("_moveSFX", _moveSFX);
}

Task<> ValidMoveAnimation::Play(GridView& grid, std::shared_ptr<ValidMoveChange> move)
{
    auto beside = std::make_shared<Tasks>();
    return PlayBeside(grid, Show(grid, move, beside), beside);
}

Task<> ValidMoveAnimation::Show(GridView& grid, std::shared_ptr<ValidMoveChange> move, std::shared_ptr<Tasks> beside) const
{
    {
        auto playing = move->MarkPlaying();
        co_await Exchange(grid, move, beside);
    }
    beside->push_back(PlayInParallel(grid, move->SubChanges(), TypeQuery::WithNo(ChangeType::Fill)));
}

// A booster that was moved goes off at once: it hangs over the cell, which is free for the next piece.
static std::optional<PieceLayer> LandingLayer(const PieceViewHandle& piece)
{
    return piece->Type() == PieceType::Booster ? std::optional(PieceLayer::Sky) : std::nullopt;
}

Task<> ValidMoveAnimation::Exchange(GridView& grid, std::shared_ptr<ValidMoveChange> move, std::shared_ptr<Tasks> beside) const
{
    Ref<CellView> fromCell = grid.GetCell(move->From()), toCell = grid.GetCell(move->To());
    while (fromCell->IsMiddleReserved() || toCell->IsMiddleReserved()) co_await NextFrame(grid.Life());
    CellView::Reservation atFrom = fromCell->ReserveMiddleSlot(), atTo = toCell->ReserveMiddleSlot();
    beside->push_back(PlayInParallel(grid, move->SubChanges(), TypeQuery::With(ChangeType::Fill)));

    PieceViewHandle from = grid.GetPiece(move->From()), to = grid.GetPiece(move->To());
    auto isFalling = [](const PieceViewHandle& piece) { return piece && piece->IsMovingByFill; };
    while (isFalling(from) || isFalling(to)) co_await NextFrame(grid.Life());

    SetAnimationChanged(grid);
    Task<> there = Glide(from, grid.GetWorldPosition(toCell->Coord, PieceLayer::Middleground), _duration, {}, move->CancellationToken());
    Task<> back = Glide(to, grid.GetWorldPosition(fromCell->Coord, PieceLayer::Middleground), _duration, {}, move->CancellationToken());
    PlayForget(_moveSFX);
    if (_vibration) _vibration->Vibrate(VibrationReason::ValidMove);
    co_await WaitForTask(grid, All(there, back), grid.Life());

    fromCell->RemovePiece(from);
    toCell->RemovePiece(to);
    atFrom.Release();
    atTo.Release();
    if (from) toCell->AddPiece(from, LandingLayer(from));
    if (to) fromCell->AddPiece(to, LandingLayer(to));
}
