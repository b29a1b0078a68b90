#include "Gameplay/Visual/Changes/MatchFailedAnimation.h"

using namespace Core;

void MatchFailedAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f("_moveSFX", _moveSFX);
}

Task<> MatchFailedAnimation::Play(GridView& grid, std::shared_ptr<MatchFailedChange> move)
{
    auto beside = std::make_shared<Tasks>();
    return PlayBeside(grid, Show(grid, move, beside), beside);
}

static bool IsChanging(const CellView& cell) { return cell.IsMiddleReserved() || cell.IsAwaited(); }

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
    beside->push_back(PlayInParallel(grid, move->SubChanges()));
    auto playing = move->MarkPlaying();
    SetAnimationChanged(grid);
    CellView &fromCell = grid.GetCell(move->From()), &toCell = grid.GetCell(move->To());
    // An earlier swap may still be moving pieces into these cells.
    while (IsChanging(fromCell) || IsChanging(toCell)) co_await NextFrame(move->CancellationToken());
    PieceViewHandle from = GetResting(grid, move->From()), to = GetResting(grid, move->To());
    Vector3 fromPosition = grid.GetWorldPosition(fromCell.Coord, PieceLayer::Middleground);
    Vector3 toPosition = grid.GetWorldPosition(toCell.Coord, PieceLayer::Middleground);
    Animate(from, PieceAnimation::MatchFailed, move->CancellationToken());
    Animate(to, PieceAnimation::MatchFailed, move->CancellationToken());
    PlayForget(_moveSFX);
    for (bool isBack : {false, true})
    {
        if (from && (IsChanging(fromCell) || fromCell.Middle() != from)) from = {};  // somebody else moves it now
        if (to && (IsChanging(toCell) || toCell.Middle() != to)) to = {};
        Task<> first = Glide(from, isBack ? fromPosition : toPosition, TotalTime / 2, {}, move->CancellationToken());
        Task<> second = Glide(to, isBack ? toPosition : fromPosition, TotalTime / 2, {}, move->CancellationToken());
        co_await WaitForTask(grid, All(first, second), grid.Life());
    }
}
