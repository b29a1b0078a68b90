#include "Gameplay/UI/Goals/GridTargetItem.h"
#include "Gameplay/Pieces/ICurtainChain.h"

void GridTargetItem::Created()
{
    GoalCounter::Created();
    Begin(_targetPieceId, 0, false, false, TargetState::PlayTime);
    _pieceView->Spawned.Subscribe(Life(), [this](const PieceSpawned&) { InitItem().Forget(); });
    InitItem().Forget();
}

void GridTargetItem::Fields(FieldList& f)
{
    GoalCounter::Fields(f);
    f("_pieceView", _pieceView)("_targetPieceId", _targetPieceId);
    f("_targetSprite", _targetSprite)("_txtTargetCount", _txtTargetCount);
    f("_targetTrans", _targetTrans)("_destroyAnim", _destroyAnim)("_curtainChain", _curtainChain)("_hitSFX", _hitSFX);
}

Task<> GridTargetItem::InitItem()
{
    Ref<PieceHealth> health = _pieceView->Owner().Get<PieceHealth>();
    co_await WaitWhile([health] { return !health->DataSetFrom; }, Owner().Use());
    Begin(_targetPieceId, health->CurrentHealth, true, false, TargetState::PlayTime);
}

std::optional<int> GridTargetItem::UnitsOf(const Core::NeedTargetUpdate& update) const
{
    const int* units = update.GoalData.ChangeCount.Find(_pieceView->UniqueId);
    return units ? std::optional(*units) : std::nullopt;
}

void GridTargetItem::SetTargetCount()
{
    _txtTargetCount->Value = AnimatedCount() < 1 ? "" : _language->Number(AnimatedCount());
}

void GridTargetItem::Moved()
{
    if (_hitSFX) _hitSFX->PlayForget();
    if (AnimatedCount() == 0 && _destroyAnim) _destroyAnim->SetDynamicWaitCompleted();
}

void GridTargetItem::Counted(bool isFirst)
{
    auto* chain = dynamic_cast<ICurtainChain*>(_curtainChain.Get());
    if (!chain) return;
    if (AnimatedCount() <= 0) chain->PlayDestroy();
    else if (isFirst) chain->PlayHit(false);
}
