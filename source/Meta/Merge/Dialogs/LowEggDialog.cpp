#include "Meta/Merge/Dialogs/LowEggDialog.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Progress/AreasCollection.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"
#include "Common/Text/Scrivo.h"
#include "Meta/Merge/MergeChain.h"
#include "Meta/Merge/MergeItemPicture.h"

void LowEggDialog::Created()
{
    AnimatedDialog::Created();
    OnPressOnce(*_btnContinue, [this] { return Continue(); });
}

void LowEggDialog::SetEpisodeIndex(int index)
{
    const Area* episode = _areas->Item(index);
    if (!episode) return;
    _txtDesc->SetText(FillIn(_texts->GetText("LowMergeItemDesc"), EggName(*episode, *_texts)));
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
    f("_btnContinue", _btnContinue)("_imgMergeItem", _imgMergeItem)("_imgReward", _imgReward)("_txtDesc", _txtDesc);
}
