#include "Gameplay/Visual/Changes/MatchFailedAnimation.h"
#include "Gameplay/Visual/Changes/PieceExchange.h"

using namespace Core;

void MatchFailedAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f.FIELDS(_moveSFX);
}

Task<> MatchFailedAnimation::Play(GridView& grid, std::shared_ptr<MatchFailedChange> move)
{
    auto beside = std::make_shared<Tasks>();
    return PlayBeside(grid, Show(grid, move, beside), beside);
}

// A falling piece is left to the fill animation.
static PieceViewHandle GetResting(const GridView& grid, const PiecePointer& pointer)
{
    PieceViewHandle piece = grid.GetPiece(pointer, true);
    return piece && !piece->IsMovingByFill ? piece : PieceViewHandle();
}

Task<> MatchFailedAnimation::Show(
    GridView& grid, std::shared_ptr<MatchFailedChange> move, std::shared_ptr<Tasks> beside) const
{
    co_await WaitForPiecesToBeReady(grid, {move->From(), move->To()}, move);
    auto playing = move->MarkPlaying();
    SetAnimationChanged(grid);
    {
        // An earlier swap may still be moving pieces into these cells. What climbs at the end of this turn comes later.
        const PieceExchange::Line line(grid, {move->From(), move->To()});
        beside->push_back(PlayInParallel(grid, move->SubChanges()));
        while (!line.From.HasCome() || !line.To.HasCome()) co_await NextFrame(move->CancellationToken());
    }
    const CellView &fromCell = grid.GetCell(move->From()), &toCell = grid.GetCell(move->To());
    PieceViewHandle from = GetResting(grid, move->From()), to = GetResting(grid, move->To());
    Vector3 fromPosition = grid.GetWorldPosition(fromCell.Coord, PieceLayer::Middleground);
    Vector3 toPosition = grid.GetWorldPosition(toCell.Coord, PieceLayer::Middleground);
    Animate(from, PieceAnimation::MatchFailed, move->CancellationToken());
    Animate(to, PieceAnimation::MatchFailed, move->CancellationToken());
    PlayForget(_moveSFX);
    for (bool isBack : {false, true})
    {
        // What somebody else moves by now is left alone.
        if (from && (fromCell.IsMiddleReserved() || fromCell.Middle() != from)) from = {};
        if (to && (toCell.IsMiddleReserved() || toCell.Middle() != to)) to = {};
        Task<> first = Glide(from, isBack ? fromPosition : toPosition, TotalTime / 2, {}, move->CancellationToken());
        Task<> second = Glide(to, isBack ? toPosition : fromPosition, TotalTime / 2, {}, move->CancellationToken());
        co_await WaitForTask(grid, All(first, second), grid.Life());
    }
}
