#pragma once
#include "Meta/Merge/Dialogs/MergeItemDialog.h"

// One card of the MergeTabHandler; a tap shows its item.
class MergeItem : public Component
{
public:
    void UpdateContent(const ChainItem& item);

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> BtnShowInfoClicked();

    Ref<MergeItemPicture> _picture;
    Ref<Scrivo> _txtName;
    Service<DynamicTexts> _texts;
    Service<MergeItemDialog::Factory> _itemFactory;
    ChainItem _item;
};
