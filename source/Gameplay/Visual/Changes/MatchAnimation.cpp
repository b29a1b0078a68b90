#include "Gameplay/Visual/Changes/MatchAnimation.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Visual/Changes/StruckPiece.h"

using namespace Core;

MatchAnimation::MatchAnimation()
{
    _moveEnded->Subscribe(Life(), [this](const AfterMovePlay&) { _matchIndex = 0; });
}

void MatchAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f.FIELDS(_shrinkDuration, _delay, MatchSFX);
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

    {
        // No wait between these two: the player's next move must find the match and its hits begun, or neither.
        auto playing = match->MarkPlaying();
        beside->push_back(
            PlayInParallel(grid, match->SubChanges(), TypeQuery::With(ChangeType::Destroy).Or(ChangeType::Damage)));
        while (AreCovered(grid, *match)) co_await NextFrame(match->CancellationToken());
        std::erase_if(pieces, [](const PieceViewHandle& piece) { return !piece; });
        SetAnimationChanged(grid);
        Pop(grid, *match, pieces, *beside);
        SetAnimationChanged(grid, _shrinkDuration + _delay);
        co_await Delay(_shrinkDuration + _delay, match->CancellationToken());
    }
    PlayMatchSound(match->IsAutoMatch);
    beside->push_back(PlayInParallel(grid, match->SubChanges(),
        TypeQuery::WithNo(ChangeType::Destroy).Nor(ChangeType::Damage).Nor(ChangeType::Fill)));
}

AnimationHandler::Pointers MatchAnimation::GetDependentPieces(const MatchChange& match)
{
    std::span<const PiecePointer> own = GetTakenPieces(match);
    Pointers pieces(own.begin(), own.end());
    for (DestroyChange* destroy : match.GetSubChangesOfType<DestroyChange>(false)) pieces.push_back(destroy->Piece);
    for (DamageChange* damage : match.GetSubChangesOfType<DamageChange>(false)) pieces.push_back(damage->Piece);
    return pieces;
}

bool MatchAnimation::AreCovered(const GridView& grid, const MatchChange& match)
{
    return std::ranges::any_of(GetTakenPieces(match),
        [&](const PiecePointer& piece) { return piece.Index && IsCovered(grid, *piece.Index, match); });
}

// Waits until every piece that the match hits has arrived and the matched pieces rest.
Task<MatchAnimation::Pieces> MatchAnimation::WaitForPieces(GridView& grid, std::shared_ptr<MatchChange> match) const
{
    co_await WaitForPiecesToBeReady(grid, GetDependentPieces(*match), match);
    std::span<const PiecePointer> own = GetTakenPieces(*match);
    Pieces pieces = co_await WaitForPiecesToBeReady(grid, {own.begin(), own.end()}, match);

    auto isFalling = [](const PieceViewHandle& piece) { return piece && piece->IsMovingByFill; };
    while (std::ranges::any_of(pieces, isFalling) || IsClosedByOthers(grid, *match))
        co_await NextFrame(match->CancellationToken());
    match->CancellationToken().ThrowIfCancelled();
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
    for (const PieceViewHandle& piece : pieces)
        beside.push_back(PlayDestroyAnim(grid, piece, isGoal, match.CancellationToken()));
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
