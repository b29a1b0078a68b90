#include "Gameplay/Visual/Animations/MatchAnimation.h"
#include "Gameplay/Pieces/PieceAnimationController.h"

using namespace Core;

MatchAnimation::MatchAnimation(Scope& level) : _counter(level)
{
    level.Get<Topic<AfterMovePlay>>().Subscribe(Life(), [this](const AfterMovePlay&) { _matchIndex = 0; });
}

void MatchAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f("_shrinkDuration", _shrinkDuration)("_delay", _delay)("MatchSFX", MatchSFX);
}

Task<> MatchAnimation::Play(GridView& grid, std::shared_ptr<MatchChange> match)
{
    auto beside = std::make_shared<Tasks>();
    return PlayBeside(grid, Show(grid, match, beside), beside);
}

Task<> MatchAnimation::Show(GridView& grid, std::shared_ptr<MatchChange> match, std::shared_ptr<Tasks> beside)
{
    beside->push_back(PlayInParallel(grid, match->SubChanges(), TypeQuery::With(ChangeType::Fill)));
    Pieces pieces = co_await WaitForPieces(grid, match);

    // In one go: either everything of it has begun, or the player's next move takes back all of it.
    beside->push_back(PlayInParallel(grid, match->SubChanges(), TypeQuery::With(ChangeType::Destroy).Or(ChangeType::Damage)));
    {
        auto playing = match->MarkPlaying();
        SetAnimationChanged(grid);
        Pop(grid, *match, pieces, *beside);
        SetAnimationChanged(grid, _shrinkDuration + _delay);
        co_await Delay(_shrinkDuration + _delay, match->CancellationToken());
    }
    PlayMatchSound(match->IsAutoMatch);
    beside->push_back(PlayInParallel(grid, match->SubChanges(), TypeQuery::WithNo(ChangeType::Destroy).Nor(ChangeType::Damage).Nor(ChangeType::Fill)));
}

AnimationHandler::Pointers MatchAnimation::GetDependentPieces(const MatchChange& match)
{
    Pointers pieces;
    if (match.DestroyedCells) pieces.assign(match.DestroyedCells->begin(), match.DestroyedCells->end());
    for (DestroyChange* destroy : match.GetSubChangesOfType<DestroyChange>(false)) pieces.push_back(destroy->Piece);
    for (DamageChange* damage : match.GetSubChangesOfType<DamageChange>(false)) pieces.push_back(damage->Piece);
    return pieces;
}

// Until everything that it strikes is there, and its own pieces rest uncovered.
Task<MatchAnimation::Pieces> MatchAnimation::WaitForPieces(GridView& grid, std::shared_ptr<MatchChange> match) const
{
    co_await WaitForPiecesToBeReady(grid, GetDependentPieces(*match), match);
    Pointers own;
    if (match->DestroyedCells) own.assign(match->DestroyedCells->begin(), match->DestroyedCells->end());
    Pieces pieces = co_await WaitForPiecesToBeReady(grid, own, match);

    auto isFalling = [](const PieceViewHandle& piece) { return piece && piece->IsMovingByFill; };
    auto isCovered = [&](const PiecePointer& piece) { return piece.Index && grid.GetCell(*piece.Index) && grid.GetCell(*piece.Index)->Top(); };
    while (std::ranges::any_of(pieces, isFalling) || std::ranges::any_of(own, isCovered)) co_await NextFrame(match->CancellationToken());
    match->CancellationToken().ThrowIfCancelled();
    std::erase_if(pieces, [](const PieceViewHandle& piece) { return !piece; });
    co_return pieces;
}

void MatchAnimation::Pop(GridView& grid, MatchChange& match, const Pieces& pieces, Tasks& beside)
{
    if (pieces.empty()) return;
    bool isGoal = ApplyGoalChange(match, pieces);
    Vector3 sum;
    for (const PieceViewHandle& piece : pieces) sum += piece->Owner().Position();
    PieceId kind = pieces.back()->Id();
    PictureRef icon = pieces.back()->PieceIcon();
    for (const PieceViewHandle& piece : pieces) beside.push_back(PlayDestroyAnim(grid, piece, isGoal, match.CancellationToken()));
    _counter.OnPieceDestroyed(kind, int(pieces.size()), sum / float(pieces.size()), icon);
}

Task<> MatchAnimation::PlayDestroyAnim(GridView& grid, PieceViewHandle piece, bool isGoal, CancelToken token) const
{
    if (PieceAnimationController* controller = piece->AnimationController())
    {
        if (!isGoal) co_await controller->Play(PieceAnimation::PreDestroy, token);
        if (piece) co_await controller->Play(PieceAnimation::Destroy, token);
    }
    grid.DestroyPiece(piece);
}

// A cascade climbs; its last step repeats.
void MatchAnimation::PlayMatchSound(bool isAutoMatch)
{
    int steps = MatchSFX ? int(MatchSFX->GetClips().size()) : 0;
    if (steps == 0) return;
    MatchSFX->PlayForget(!isAutoMatch ? 0 : _matchIndex < steps ? _matchIndex++ : _matchIndex - 1);
}
