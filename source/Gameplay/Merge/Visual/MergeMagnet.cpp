#include "Gameplay/Merge/Visual/MergeMagnet.h"
#include "Engine/Motion/Tween.h"
#include "Gameplay/Launches/LaserController.h"
#include "Gameplay/Pieces/Effects/CustomEffectFactory.h"
#include <map>

MergeMagnet::MergeMagnet(MergeGridView& view) : _view(view)
{
    _needAvailability->Subscribe(view.Life(), [this](const UpdateAutoMergeAvailableInGrid&) { IsMagnetAvailable(); });
    _needUpdate->Subscribe(view.Life(), [this](const NeedAutoMergeUpdate& update) {
        _autoMergeActive = update.Active;
        if (!update.Active || _loop.IsPending()) return;  // a loop that still pauses goes on by itself
        _loop = AutoMerge();
        Task<>(_loop).Forget();
    });
}

// Twins that still move count too, or the player would lose hold of the magnet before the last merges.
void MergeMagnet::IsMagnetAvailable() const
{
    _available->Publish({.IsAvailable = GetIdenticalPiece(true).has_value(), .IsRequested = true});
}

std::optional<MergeMagnet::Pair> MergeMagnet::GetIdenticalPiece(bool mayMove) const
{
    std::map<Core::PieceId, PieceViewHandle> firstOfKind;
    for (const auto& cell : _view->GetCells())
    {
        const PieceViewHandle piece = cell->Middle();
        if (!piece || piece->Id() == Core::PieceId::BlockMid) continue;
        if ((piece->IsAnimating && !mayMove) || _refused.contains(piece.InstanceId)) continue;
        if (const auto [first, isNew] = firstOfKind.emplace(piece->Id(), piece); !isNew)
            return Pair{piece, first->second};
    }
    return {};
}

Task<> MergeMagnet::AutoMerge()
{
    const CancelToken shown = _view->Life();
    while (_autoMergeActive)
    {
        const std::optional<Pair> pair = GetIdenticalPiece(false);
        _available->Publish({.IsAvailable = GetIdenticalPiece(true).has_value(), .IsRequested = false});
        shown.ThrowIfCancelled();
        if (pair) co_await PlayMagnetAnimation(*pair);
        co_await Delay(_settings->AutoSwapDelay / 1000.0, shown);
    }
}

// Both items are marked as animating from the start, so that no finger can take them away.
Task<> MergeMagnet::PlayMagnetAnimation(Pair pair)
{
    const CancelToken shown = _view->Life();
    pair.Pulled->IsAnimating = pair.Target->IsAnimating = true;
    co_await Pull(pair);

    // A finger may have dropped a third item on one of them meanwhile, or be about to.
    co_await WaitWhile([this] { return _view && _view->HasPendingInput(); }, shown);
    shown.ThrowIfCancelled();
    if (pair.Pulled && pair.Target)
    {
        _view->Swap(pair.Pulled->Coord(), pair.Target->Coord());
        co_await WaitUntil([this] { return !_view || !_view->HasPendingInput(); }, shown);
        if (pair.Pulled && pair.Target) _refused.insert({pair.Pulled.InstanceId, pair.Target.InstanceId});
    }
    else if (pair.Pulled) pair.Pulled->GetVisualParent().SetLocalPosition({});
    for (const PieceViewHandle& piece : {pair.Pulled, pair.Target})
        if (piece) piece->IsAnimating = false;
}

Task<> MergeMagnet::Pull(Pair pair)
{
    const CancelToken shown = _view->Life();
    const Vector3 to = pair.Target->Owner().Position();
    const Ref<PooledEffect> laser = _effects->Create(EffectType::Laser);
    auto& beam = laser->Owner().Get<LaserController>();
    beam.ResetTrail();
    co_await beam.PlayLaser(pair.Pulled->Owner().Position(), to, shown);

    if (pair.Pulled)
    {
        pair.Pulled->SetLayerAndOrder("Sky", 0);
        co_await Move(pair.Pulled->GetVisualParent(), to, _settings->AutoSwapDuration, {.Curve = InQuad})
            .KillWith(pair.Pulled->Owner().Use())
            .Done();
        if (pair.Pulled) pair.Pulled->RevertLayerAndOrder();
    }
    if (laser) laser->Owner().Dispose();
}
