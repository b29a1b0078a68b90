#include "Meta/Merge/Dialogs/LowEggDialog.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Progress/AreaLogic.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"
#include "Common/Text/Scrivo.h"
#include "Meta/Merge/MergeChain.h"
#include "Meta/Merge/MergeItemPicture.h"

void LowEggDialog::Created()
{
    AnimatedDialog::Created();
    OnPressOnce(*_btnContinue, [this] { return Continue(); });
    OnPressOnce(*_btnGems, [this] { return CloseThen(*this, _gemsAction); });
}

void LowEggDialog::SetEpisodeIndex(int index)
{
    const Area* episode = _areas->Item(index);
    if (!episode) return;
    const bool isWonInLevels = index == _areaLogic->GetCurrentEpisodeIndex();
    for (const Ref<SceneObject>& object : _wonObjects) object->SetActive(isWonInLevels);
    for (const Ref<SceneObject>& object : _boughtObjects) object->SetActive(!isWonInLevels);
    const char* reason = isWonInLevels ? "LowMergeItemDesc" : "LowMergeItemGemDesc";
    _txtDesc->SetText(FillIn(_texts->GetText(reason), EggName(*episode, *_texts)));
    _imgMergeItem->ShowEgg(*episode);
    _imgReward->ShowEgg(*episode);
}

Task<> LowEggDialog::Continue()
{
    CloseAnimated();
    if (_continueAction) _continueAction();
    co_await _playDoor->Create();
}

void LowEggDialog::Fields(FieldList& f)
{
    f.FIELDS(_btnContinue, _btnGems, _wonObjects, _boughtObjects, _imgMergeItem, _imgReward, _txtDesc);
}
