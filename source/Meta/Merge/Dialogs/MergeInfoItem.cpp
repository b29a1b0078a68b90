#include "Meta/Merge/Dialogs/MergeInfoItem.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Meta/Merge/MergeChain.h"
#include "Meta/Merge/MergeItemPicture.h"

void MergeInfoItem::UpdateContent(const ChainItem& item)
{
    _imgItemPic->Show(item);
    _txtItemName->SetText(item.Name(*_texts));
    _txtItemDesc->SetText(item.IsReached ? item.Description(*_texts) : _texts->GetText("MergeItemLockedHint"));
    _leftCurrentPanel->SetActive(item.IsReached);
    _leftOtherPanel->SetActive(!item.IsReached);
    (item.IsReached ? _txtCurrentNo : _txtOtherNo)->SetText(std::to_string(item.Index + 1));
    _linesObj->SetActive(item.Index + 1 < std::ssize(item.Episode->MergeDataList));
}

void MergeInfoItem::Fields(FieldList& f)
{
    f.FIELDS(_imgItemPic, _txtItemName, _txtItemDesc, _linesObj, _leftCurrentPanel, _txtCurrentNo, _leftOtherPanel,
        _txtOtherNo);
}
