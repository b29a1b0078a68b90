#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Shop/Store/IPurchaseHandler.h"

class DynamicTexts;
class Scrivo;
class TabController;
struct CustomBuildData;

// Tells how a purchase has ended.
class PurchaseResultDialog : public AnimatedUIAsync<PurchaseResultDialog>
{
public:
    static Task<> Show(Factory& factory, PurchaseResult result);  // ends when the player has closed it
    void SetDialogData(PurchaseResult result);

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<TabController> _tabController;  // a page for each result, named after it
    Ref<Scrivo> _txtNotSupported;
    Ref<Button> _btnOk;
    Service<const CustomBuildData> _buildData;
    Service<const DynamicTexts> _texts;
};
