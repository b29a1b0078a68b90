#include "Gameplay/Visual/Changes/BackwardMoveAnimation.h"
#include "Board/Changes/ChangeTreeUtils.h"

using namespace Core;

void BackwardMoveAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f.FIELDS(_duration);
}

// Pieces that do not match swing back before others climb past them.
static bool IsBeingRefused(const Change* move)
{
    return move && move->Type == ChangeType::MatchFailed && move->Status != PlayStatus::Completed;
}

Task<> BackwardMoveAnimation::Play(GridView& grid, std::shared_ptr<BackwardMoveChange> change)
{
    co_await WaitForFills(grid, change);
    auto playing = change->MarkPlaying();
    SetAnimationChanged(grid);
    if (!change->Swaps) co_return;
    std::vector<PieceExchange::Line> lines;  // before the player's next moves, all of them
    for (const SwapData& swap : *change->Swaps) lines.emplace_back(grid, swap);
    while (IsBeingRefused(change->Parent)) co_await NextFrame(grid.Life());
    for (size_t i = 0; i < lines.size(); ++i) co_await Exchange(grid, change, (*change->Swaps)[i], std::move(lines[i]));
}

static bool IsShown(Change& change)
{
    const FillChange* last = ChangeTreeUtils::GetDeepestChange<FillChange>(&change);
    return last ? last->IsShown() : change.Status == PlayStatus::Completed;
}

// A backward move ends a turn: everything has fallen. When the player's next move takes back the fill before it, it
// takes back this one too; once that fill has been shown, this one must be: it begins before that move can come.
Task<> BackwardMoveAnimation::WaitForFills(GridView& grid, std::shared_ptr<BackwardMoveChange> change) const
{
    if (!change->Parent) co_return;
    for (size_t i = 0; change->Parent->SubChanges()[i] != change.get(); ++i)
        if (Change& before = *change->Parent->SubChanges()[i];
            before.Type == ChangeType::Fill || before.Type == ChangeType::Shuffle)  // a shuffle has a fill of its own
            while (!IsShown(before))
            {
                co_await At(Moment::FrameEnd, grid.Life());
                if (change->IsTreeCancelled()) throw Cancelled{};
            }
}

Task<> BackwardMoveAnimation::Exchange(
    GridView& grid, std::shared_ptr<BackwardMoveChange> change, SwapData swap, PieceExchange::Line line) const
{
    PieceExchange exchange = co_await PieceExchange::Begin(grid, change, swap, std::move(line));
    Task<> up = Glide(exchange.From, exchange.ToPosition, _duration, {}, change->CancellationToken());
    Task<> down = Glide(exchange.To, exchange.FromPosition, _duration, {}, change->CancellationToken());
    SetAnimationChanged(grid, _duration);
    co_await All(up, down);
    change->CancellationToken().ThrowIfCancelled();
    exchange.Complete(grid);
    Animate(exchange.From, PieceAnimation::Sit);
}
