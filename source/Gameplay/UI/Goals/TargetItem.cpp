#include "Gameplay/UI/Goals/TargetItem.h"
#include "Gameplay/UI/HudServices.h"

void TargetItem::Fields(FieldList& f)
{
    GoalCounter::Fields(f);
    f.FIELDS(_imgTargetIcon, _txtTargetCount, _tickObj, _doneTargetSFX, _customTargets, _sequencer, _growth);
}

void TargetItem::InitItem(Core::PieceId pieceId, int count, bool animateMove, bool incremental, TargetState state)
{
    _imgTargetIcon->Shown = _services->IconOf(pieceId);
    Begin(pieceId, count, animateMove, incremental, state);
}

Task<> TargetItem::Leave()
{
    co_await _growth->PlayBackwards(2).Done(Life());
    Owner().Destroy();
}

std::shared_ptr<const Template> TargetItem::FlightTemplate(bool left) const
{
    auto custom = std::ranges::find(_customTargets, PieceId(), &AnimateTarget::PieceId);
    if (custom == _customTargets.end()) return GoalCounter::FlightTemplate(left);
    return left ? custom->LeftAnim : custom->RightAnim;
}

void TargetItem::SetTargetCount()
{
    Vibrate(VibrationReason::TargetAcquired);
    if (!IsIncremental() && AnimatedCount() < 1) return Complete();
    if (_txtTargetCount) _txtTargetCount->SetText(_services->Number(AnimatedCount()));
    if (_tickObj) _tickObj->SetActive(false);
}

void TargetItem::Complete()
{
    if (!_txtTargetCount || !_tickObj) return;
    if (!_tickObj->IsActiveSelf() && _doneTargetSFX) _doneTargetSFX->PlayForget();
    _txtTargetCount->SetText("");
    _tickObj->SetActive(true);
    Vibrate(VibrationReason::TargetCompleted);
}

void TargetItem::Arrived()
{
    if (_sounds && PieceId() == Core::PieceId::Coin) _sounds->PlaySound(SoundType::CoinTargetCollect);
    if (_sequencer) _sequencer->Play();
}
