#include "Meta/Merge/Screen/EggItem.h"

#include "Engine/Interface/Button.h"
#include "Engine/Motion/Timeline.h"
#include "Meta/Merge/MergeChain.h"
#include "Meta/Merge/MergeItemPicture.h"
#include "Meta/Merge/Screen/EggStrip.h"

void EggItem::Created()
{
    Owner().Get<Button>().AddListener([this] { Owner().FindInParents<EggStrip>()->ShowPopUp(_index); }, Life());
}

void EggItem::UpdateContent(const ChainItem& item)
{
    _index = item.Index;
    _picture->Show(item);
    _claimShineObj->SetActive(item.IsPrizeWaiting);
    _claimBadge->SetActive(item.IsPrizeWaiting);
    _arrow->SetActive(item.Index > 0);
    _burst->SetActive(false);
}

double EggItem::PlayUnlock()
{
    _burst->SetActive(true);
    _unlockAnim->Restore();
    _unlockAnim->Play();
    return _unlockAnim->Length();
}

void EggItem::Fields(FieldList& f) { f.FIELDS(_picture, _claimShineObj, _claimBadge, _arrow, _burst, _unlockAnim); }
