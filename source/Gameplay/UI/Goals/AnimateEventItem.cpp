#include "Gameplay/UI/Goals/AnimateEventItem.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Progress/MadnessLogic.h"

void AnimateEventItem::Fields(FieldList& f) { f.FIELDS(_sequencer, _imgTargetImage, _txtCount, _disposeTime); }

Task<> AnimateEventItem::Play(Vector3 startPos, PictureRef icon, int count)
{
    Owner().SetActive(_currentLevel->Level >= MadnessLogic::UnlockLevel);
    if (!Owner().IsActiveSelf()) co_return;
    Owner().SetPosition(startPos);
    _imgTargetImage->Shown = std::move(icon);
    _txtCount->Value = "+" + _language->Number(count);
    co_await _sequencer->Play().Done();
}

void AnimateEventItem::OnPoolDespawned()
{
    _sequencer->Stop();
    _sequencer->Restore();
}

Task<> AnimateEventItem::ReturnLater()
{
    co_await Delay(_disposeTime, Owner().Use());
    Dispose();
}
