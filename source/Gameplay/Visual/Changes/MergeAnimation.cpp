#include "Gameplay/Visual/Changes/MergeAnimation.h"
#include "Gameplay/Pieces/Effects/CustomEffectFactory.h"
#include "Gameplay/Visual/Changes/StruckPiece.h"

using namespace Core;

void MergeAnimation::Fields(FieldList& f)
{
    AnimationHandler::Fields(f);
    f.FIELDS(Duration, MergeSFX, MergeSFXPerId);
}

Task<> MergeAnimation::Play(GridView& grid, std::shared_ptr<MergeChange> merge)
{
    SetAnimationChanged(grid);
    auto beside = std::make_shared<Tasks>();
    return PlayBeside(grid, Show(grid, merge, beside), beside);
}

Task<> MergeAnimation::Show(GridView& grid, std::shared_ptr<MergeChange> merge, std::shared_ptr<Tasks> beside)
{
    // The board model never reverts a move itself, only its consequences.
    std::optional<Change::StatusChanger> playing;
    if (!merge->Parent) playing.emplace(merge->MarkPlaying());
    beside->push_back(PlayInParallel(grid, merge->SubChanges(), TypeQuery::With(ChangeType::Fill)));
    co_await WaitForAffectingPiecesToBeReady(grid, merge);
    Pieces pieces = co_await WaitForMergedPieces(grid, merge);
    while (!IsMergeCenterAvailable(grid, *merge) || IsClosedByOthers(grid, *merge))
        co_await NextFrame(merge->CancellationToken());
    merge->CancellationToken().ThrowIfCancelled();

    const NewPieceData& booster = merge->CreatedBooster;
    if (!playing) playing.emplace(merge->MarkPlaying());
    {
        CellView::Reservation reserved = grid.GetCell(PiecePointer{{}, booster.Index}).ReserveMiddleSlot();
        beside->push_back(
            PlayInParallel(grid, merge->SubChanges(), TypeQuery::With(ChangeType::Destroy).Or(ChangeType::Damage)));
        co_await WaitForUpperLayerToDestroy(grid, merge);
        SetAnimationChanged(grid);
        Vector3 centre = grid.GetWorldPosition(booster.Index, PieceLayer::Middleground);
        if (!pieces.empty()) co_await Gather(grid, merge, pieces, centre);
        merge->CancellationToken().ThrowIfCancelled();  // the level may have begun anew meanwhile
        reserved.Release();

        PieceViewHandle created = grid.CreatePiece(booster, false);
        SetAnimationChanged(grid);
        Animate(created, PieceAnimation::Start, merge->CancellationToken());
        created->UserCreated = !merge->IsAutoMerge;
        _counter.OnBoosterCreated(booster.Id, centre, created->PieceIcon());
        co_await ShowCreatedPiece(grid, merge, created, beside);

        for (const PieceViewHandle& piece : pieces)
            if (piece) grid.DestroyPiece(piece);
            else Log::Info("[ERROR] Failed to destroy merge piece because it was null");
        auto own = MergeSFXPerId.find(booster.Id);
        PlayForget(own == MergeSFXPerId.end() ? MergeSFX : own->second);
        if (!pieces.empty() && created) created->SetVelocity(0);
    }
    playing.reset();
    beside->push_back(PlayInParallel(grid, merge->SubChanges()));
}

// ---- before they gather ----

Task<> MergeAnimation::WaitForUpperLayerToDestroy(GridView& grid, std::shared_ptr<MergeChange> merge) const
{
    auto isCovered = [&](const PiecePointer& piece) { return piece.Index && IsCovered(grid, *piece.Index, *merge); };
    while (std::ranges::any_of(merge->MergedPieces, isCovered)) co_await NextFrame(merge->CancellationToken());
}

Task<MergeAnimation::Pieces> MergeAnimation::WaitForMergedPieces(
    GridView& grid, std::shared_ptr<MergeChange> merge) const
{
    Pieces pieces =
        co_await WaitForPiecesToBeReady(grid, {merge->MergedPieces.begin(), merge->MergedPieces.end()}, merge);
    auto isFalling = [](const PieceViewHandle& piece) { return piece && piece->IsMovingByFill; };
    while (std::ranges::any_of(pieces, isFalling)) co_await NextFrame(merge->CancellationToken());
    co_return pieces;
}

bool MergeAnimation::IsMergeCenterAvailable(const GridView& grid, const MergeChange& merge)
{
    const NewPieceData& booster = merge.CreatedBooster;
    CellView& cell = grid.GetCell(PiecePointer{{}, booster.Index});
    PieceViewHandle there = cell.GetPieceByLayer(booster.Layer);
    bool isMerged = std::ranges::any_of(
        merge.MergedPieces, [&](const PiecePointer& piece) { return piece.Id == there.InstanceId; });
    return (!there || isMerged) && !cell.IsMiddleReserved();
}

// ---- showing ----

Task<> MergeAnimation::Gather(GridView& grid, std::shared_ptr<MergeChange> merge, Pieces pieces, Vector3 centre)
{
    PieceId kind{};
    PictureRef icon;
    for (const PieceViewHandle& piece : pieces)
    {
        if (!piece) continue;
        grid.RemovePiece(piece);
        Glide(piece, centre, Duration, InQuad).Forget();
        Animate(piece, PieceAnimation::Merge, merge->CancellationToken());
        kind = piece->Id();
        icon = piece->PieceIcon();
    }
    _counter.OnPieceDestroyed(kind, int(pieces.size()), centre, icon);
    SetAnimationChanged(grid, Duration);
    co_await Delay(Duration, grid.Life());
    std::erase_if(pieces, [](const PieceViewHandle& piece) { return !piece; });
    ApplyGoalChange(*merge, pieces);
}

Task<> MergeAnimation::ShowCreatedPiece(
    GridView& grid, std::shared_ptr<MergeChange> merge, PieceViewHandle created, std::shared_ptr<Tasks> beside) const
{
    if (merge->IsSeabirdGift)
    {
        beside->push_back(PlayInParallel(grid, merge->SubChanges()));
        co_await WaitForTask(grid, PlayCurveMove(*created, {}), grid.Life());
        InstantiateEffect(created, EffectType::SeabirdEndParticle);
    }
    else if (merge->IsStartBooster) InstantiateEffect(created, EffectType::StartBoosterParticle);
}

void MergeAnimation::InstantiateEffect(const PieceViewHandle& at, EffectType type)
{
    if (!at || !at->EffectFactory()) return;
    try
    {
        if (PooledEffect* effect = at->EffectFactory()->Create(type))
            effect->Owner().SetPosition(at->Owner().Position());
    }
    catch (...)
    {
        Log::Info("Id: {0}", type);
        Log::Exception(std::current_exception(), "showing an effect");
    }
}
