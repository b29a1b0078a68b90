#include "Gameplay/UI/Goals/GridTargetItem.h"
#include "Gameplay/Pieces/Animation/PieceAnimationController.h"
#include "Gameplay/Pieces/Health/PieceHealth.h"
#include "Gameplay/UI/HudServices.h"

void GridTargetItem::Created()
{
    GoalCounter::Created();
    _afterMove->Subscribe(Life(), [this](const Core::AfterMovePlay&) { CountOtherHits(); });
    _pieceView = Need(Owner().FindInParents<PieceView>(), "the piece of " + Owner().Name);
    _targetPieceId = Need(_pieceView->Rules()->Damage, "what " + _pieceView->ToString() + " collects").Damager;
    _targetSprite = _services->IconOf(_targetPieceId);
    _destroyAnim = _pieceView->AnimationController()->Find(PieceAnimation::Destroy);
    _curtainChain = _pieceView->Owner().Find<CurtainChainView>();
    Begin(_targetPieceId, 0, false, false, TargetState::PlayTime);
    InitItem().Forget();
}

void GridTargetItem::Fields(FieldList& f)
{
    GoalCounter::Fields(f);
    f.FIELDS(_txtTargetCount, _targetTrans, _hitSFX);
}

Task<> GridTargetItem::InitItem()
{
    Ref<PieceHealth> health = _pieceView->Owner().Get<PieceHealth>();
    co_await WaitWhile([health] { return !health->DataSetFrom; }, Owner().Use());
    Begin(_targetPieceId, health->CurrentHealth, true, false, TargetState::PlayTime);
}

// A power-up wears the piece down without bringing it anything. Only a board at rest tells that from pieces that are
// still to be collected.
void GridTargetItem::CountOtherHits()
{
    const PieceHealth& health = _pieceView->Owner().Get<PieceHealth>();
    if (!_gridView->Moving && health.DataSetFrom && Count() > health.CurrentHealth)
        CountAtOnce(Count() - health.CurrentHealth);
}

std::optional<int> GridTargetItem::UnitsOf(const Core::NeedTargetUpdate& update) const
{
    const int* units = update.GoalData.ChangeCount.Find(_pieceView->UniqueId);
    return units ? std::optional(*units) : std::nullopt;
}

void GridTargetItem::SetTargetCount()
{
    _txtTargetCount->Owner().SetActive(AnimatedCount() > 0);  // with the badge under it
    _txtTargetCount->Value = _services->Number(AnimatedCount());
}

void GridTargetItem::Moved()
{
    if (_hitSFX) _hitSFX->PlayForget();
    if (AnimatedCount() == 0 && _destroyAnim) _destroyAnim->SetDynamicWaitCompleted();
}

void GridTargetItem::Counted(bool isFirst)
{
    if (!_curtainChain) return;
    if (AnimatedCount() <= 0) _curtainChain->PlayDestroy();
    else if (isFirst) _curtainChain->PlayHit(false);
}
