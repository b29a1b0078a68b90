#include "Gameplay/Visual/Changes/ValidMoveAnimation.h"
#include "Gameplay/Visual/Changes/PieceExchange.h"

using namespace Core;

void ValidMoveAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f.FIELDS(_duration, _moveSFX);
}

Task<> ValidMoveAnimation::Play(GridView& grid, std::shared_ptr<ValidMoveChange> move)
{
    auto beside = std::make_shared<Tasks>();
    return PlayBeside(grid, Show(grid, move, beside), beside);
}

Task<> ValidMoveAnimation::Show(
    GridView& grid, std::shared_ptr<ValidMoveChange> move, std::shared_ptr<Tasks> beside) const
{
    {
        auto playing = move->MarkPlaying();
        co_await Exchange(grid, move, beside);
    }
    beside->push_back(PlayInParallel(grid, move->SubChanges(), TypeQuery::WithNo(ChangeType::Fill)));
}

Task<> ValidMoveAnimation::Exchange(
    GridView& grid, std::shared_ptr<ValidMoveChange> move, std::shared_ptr<Tasks> beside) const
{
    SwapData swap{move->From(), move->To()};
    PieceExchange::Line line{grid, swap};  // nothing falls into the two cells from now on
    // What climbs at the end of the turn watches the fills from their start: it is taken back together with them.
    beside->push_back(
        PlayInParallel(grid, move->SubChanges(), TypeQuery::With(ChangeType::Fill).Or(ChangeType::BackwardMove)));
    PieceExchange exchange = co_await PieceExchange::Begin(grid, move, swap, std::move(line));
    SetAnimationChanged(grid);
    Task<> there = Glide(exchange.From, exchange.ToPosition, _duration, {}, move->CancellationToken());
    Task<> back = Glide(exchange.To, exchange.FromPosition, _duration, {}, move->CancellationToken());
    PlayForget(_moveSFX);
    if (_vibration) _vibration->Vibrate(VibrationReason::ValidMove);
    co_await WaitForTask(grid, All(there, back), grid.Life());

    // A booster that was moved goes off at once: it hangs over the cell, which is free for the next piece.
    exchange.Complete(grid, PieceLayer::Sky);
}
