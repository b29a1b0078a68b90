#include "Gameplay/Visual/Changes/CreatePieceAnimation.h"

using namespace Core;

Task<> CreatePieceAnimation::Play(GridView& grid, std::shared_ptr<CreatePieceChange> change)
{
    auto beside = std::make_shared<Tasks>();
    beside->push_back(PlayInParallel(grid, change->SubChanges(), TypeQuery::With(ChangeType::Fill)));
    return PlayBeside(grid, Show(grid, change, beside), beside);
}

static bool IsSpotAvailable(const GridView& grid, const NewPieceData& piece)
{
    CellView& cell = grid.GetCell(PiecePointer{{}, piece.Index});
    return !cell.GetPieceByLayer(piece.Layer) && !(piece.Layer == PieceLayer::Middleground && cell.IsMiddleReserved());
}

Task<> CreatePieceAnimation::Show(
    GridView& grid, std::shared_ptr<CreatePieceChange> change, std::shared_ptr<Tasks> beside) const
{
    while (!change->IsMissed && !IsSpotAvailable(grid, change->Piece)) co_await NextFrame(change->CancellationToken());
    change->CancellationToken().ThrowIfCancelled();
    {
        auto playing = change->MarkPlaying();
        SetAnimationChanged(grid);
        if (!change->IsMissed)
            Animate(grid.CreatePiece(change->Piece, false), PieceAnimation::Start, change->CancellationToken());
        SetAnimationChanged(grid);
    }
    beside->push_back(PlayInParallel(grid, change->SubChanges()));
}
