#include "Meta/Merge/Dialogs/MergeInfoDialog.h"
#include "Common/Controls/BaseBoard.h"
#include "Common/Controls/RowSnap.h"
#include "Common/Menu/Widgets/ProgressBar.h"
#include "Common/Progress/AreasCollection.h"
#include "Meta/Merge/Dialogs/MergeInfoItem.h"
#include "Meta/Merge/MergeChain.h"
#include "Meta/Merge/MergeItemPicture.h"

void MergeInfoDialog::ShowDialog(int episodeIndex)
{
    const Area* episode = _areas->Item(episodeIndex);
    if (!episode || episode->MergeDataList.empty()) return;
    const std::vector<ChainItem> chain = ChainOf(*episode, *_mergeGridData);
    _rows->Show<MergeInfoItem>(chain);
    _progress->Set(int(std::ranges::count_if(chain, &ChainItem::IsReached)), int(chain.size()));

    const ChainItem& last = *std::ranges::find_if(chain.rbegin(), chain.rend(), &ChainItem::IsReached);
    _bestItem->Show(last);
    _vss->SetTargetImmidiate(last.Index);
}

void MergeInfoDialog::Fields(FieldList& f) { f.FIELDS(_rows, _vss, _progress, _bestItem); }
