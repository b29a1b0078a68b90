#include "Meta/Merge/Dialogs/MergeItem.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Text/Scrivo.h"
#include "Meta/Areas/Lists/EpisodeDialog.h"
#include "Meta/Merge/MergeItemPicture.h"

void MergeItem::Created()
{
    OnPress(Owner().Get<Button>(), [this] { return BtnShowInfoClicked(); });
}

void MergeItem::UpdateContent(const ChainItem& item)
{
    _item = item;
    _picture->Show(item);
    _txtName->SetText(item.Name(*_texts));
}

Task<> MergeItem::BtnShowInfoClicked()
{
    const Ref<EpisodeDialog> episodeDialog = Owner().FindInParents<EpisodeDialog>();
    const Ref<MergeItemDialog> dialog = co_await _itemFactory->Create();
    dialog->SetDialogData(_item.Episode->Id, _item.Data().Id, [episodeDialog] {
        if (episodeDialog) episodeDialog->Dispose();
    });
}

void MergeItem::Fields(FieldList& f) { f.FIELDS(_picture, _txtName); }
