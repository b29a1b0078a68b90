#include "Gameplay/Visual/Changes/ShuffleAnimation.h"
#include "Engine/Motion/Fields.h"
#include "Gameplay/Pieces/Animation/PowerUpAnimData.h"

using namespace Core;

void ShuffleAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f.FIELDS(_powerUpAnimData, _shuffleTime, _restTime, _ease);
}

Task<> ShuffleAnimation::Play(GridView& grid, std::shared_ptr<ShuffleChange> shuffle)
{
    SetAnimationChanged(grid);
    Pointers pointers = shuffle->MovedPieces();
    std::shared_ptr<const void> announced = grid.AnnounceShuffle(*shuffle, pointers);
    auto pieces = co_await WaitForPiecesToBeReady(grid, std::move(pointers), shuffle);
    auto isBusy = [&](const PieceViewHandle& piece)  // the piece falls, or an earlier swap is still to end there
    {
        CellView* cell = piece ? grid.GetCell(piece->Coord()) : nullptr;
        return piece && (piece->IsMovingByFill || (cell && cell->IsMiddleReserved()));
    };
    while (std::ranges::any_of(pieces, isBusy)) co_await NextFrame(shuffle->CancellationToken());
    shuffle->CancellationToken().ThrowIfCancelled();

    _powerUpPlaying->Set(true);
    {
        auto playing = shuffle->MarkPlaying();
        SetAnimationChanged(grid);
        if (shuffle->PowerUpUsed) co_await WaitForTask(grid, PlayShuffleAnimation(grid), grid.Life());
        shuffle->CancellationToken().ThrowIfCancelled();  // the end of a won level may have been skipped to
        Tasks gliding;
        for (const SwapData& swap : *shuffle->Swaps)
            std::ranges::move(Exchange(grid, swap), std::back_inserter(gliding));
        co_await All(std::move(gliding));
        announced.reset();
        SetAnimationChanged(grid, _restTime);
        co_await Delay(_restTime, shuffle->CancellationToken());
    }
    _powerUpPlaying->Set(false);
    co_await PlayInParallel(grid, shuffle->SubChanges());
    SetAnimationChanged(grid);
}

// The cells know at once where their pieces go.
AnimationHandler::Tasks ShuffleAnimation::Exchange(GridView& grid, const SwapData& swap) const
{
    if (swap.From.Id == swap.To.Id) return {};
    PieceViewHandle from = grid.GetPiece(swap.From), to = grid.GetPiece(swap.To);
    if (!from || !to)
    {
        Log::Error("Nothing to shuffle at {0}", swap.From.ToString());
        return {};
    }
    CellView* fromCell = grid.GetCell(from->Coord());
    CellView* toCell = grid.GetCell(to->Coord());
    if (!fromCell || !toCell) return {};
    SetAnimationChanged(grid, _shuffleTime);
    Tasks gliding{Glide(from, grid.GetWorldPosition(toCell->Coord, PieceLayer::Middleground), _shuffleTime, _ease),
        Glide(to, grid.GetWorldPosition(fromCell->Coord, PieceLayer::Middleground), _shuffleTime, _ease)};
    fromCell->RemovePiece(from);
    toCell->RemovePiece(to);
    toCell->AddPiece(from);
    fromCell->AddPiece(to);
    return gliding;
}

Task<> ShuffleAnimation::PlayShuffleAnimation(GridView& grid) const
{
    const PowerUpEffect* effect = _powerUpAnimData ? _powerUpAnimData->GetAnimation(PowerUpType::Shuffle) : nullptr;
    if (!effect || !effect->SequencerController) co_return;
    effect->SequencerController->Copy(grid.Owner().In(), grid.Owner());
    co_await Delay(effect->Duration, grid.Life());
}
