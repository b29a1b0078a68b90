#include "Meta/Merge/Dialogs/MergeInfoDialog.h"
#include "Common/Controls/RowList.h"
#include "Common/Menu/Widgets/ProgressBar.h"
#include "Common/Progress/AreasCollection.h"
#include "Engine/Interface/ScrollView.h"
#include "Engine/Tasks/Waits.h"
#include "Meta/Merge/Dialogs/MergeInfoItem.h"
#include "Meta/Merge/MergeChain.h"
#include "Meta/Merge/MergeItemPicture.h"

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
