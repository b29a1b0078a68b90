#include "Meta/Merge/Dialogs/MergeInfoDialog.h"

#include "Common/Controls/RowList.h"
#include "Common/Menu/ProgressBar.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Tasks/Waits.h"
#include "Meta/Merge/MergeChain.h"
#include "Meta/Merge/MergeItemPicture.h"

void MergeInfoItem::UpdateContent(const ChainItem& item)
{
    _imgItemPic->Show(item);
    _txtItemName->SetText(item.Name(*_texts));
    _txtItemDesc->SetText(item.IsReached ? item.Description(*_texts) : _texts->GetText("MergeItemLockedHint", ""));
    _leftCurrentPanel->SetActive(item.IsReached);
    _leftOtherPanel->SetActive(!item.IsReached);
    (item.IsReached ? _txtCurrentNo : _txtOtherNo)->SetText(std::to_string(item.Index + 1));
    _linesObj->SetActive(item.Index + 1 < std::ssize(item.Episode->MergeDataList));
}

void MergeInfoItem::Fields(FieldList& f)
{
    f("_imgItemPic", _imgItemPic)("_txtItemName", _txtItemName)("_txtItemDesc", _txtItemDesc)("_linesObj", _linesObj);
    f("_leftCurrentPanel", _leftCurrentPanel)("_txtCurrentNo", _txtCurrentNo);
    f("_leftOtherPanel", _leftOtherPanel)("_txtOtherNo", _txtOtherNo);
}

void MergeInfoDialog::Init(AreasCollection& areas, MergeGridData& mergeGridData)
{
    _areas = &areas;
    _mergeGridData = &mergeGridData;
}

Task<> MergeInfoDialog::ShowDialog(int episodeIndex)
{
    const Area* episode = _areas->Item(episodeIndex);
    if (!episode || episode->MergeDataList.empty()) co_return;
    const std::vector<ChainItem> chain = ChainOf(*episode, *_mergeGridData);
    _rows->Show<MergeInfoItem>(chain);
    _progress->Set(int(std::ranges::count_if(chain, &ChainItem::IsReached)), int(chain.size()));

    const ChainItem& last = *std::ranges::find_if(chain.rbegin(), chain.rend(), &ChainItem::IsReached);
    _bestItem->Show(last);
    co_await NextFrame(Life());  // the rows have no place yet
    _view->Show(_rows->RowAt(size_t(last.Index)).Get<Rectangle>());
}

void MergeInfoDialog::Fields(FieldList& f)
{
    f("_rows", _rows)("_view", _view)("_progress", _progress)("_bestItem", _bestItem);
}
