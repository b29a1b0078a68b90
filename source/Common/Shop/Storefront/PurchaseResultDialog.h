#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Shop/Store/IPurchaseHandler.h"
#include "Engine/Services/Topic.h"
#include "Framework/Bank/BankItem.h"

class DynamicTexts;
class Scrivo;
class TabController;
struct CustomBuildData;
struct RewardFlight;

// Tells how a purchase has ended.
class PurchaseResultDialog : public AnimatedUIAsync<PurchaseResultDialog>
{
public:
    // Ends when the player has closed it, and bought coins have been counted: until then it has covered their counter.
    static Task<> Show(Factory& factory, PurchaseResult result, std::vector<BankItem> goods = {});
    void SetDialogData(PurchaseResult result);

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<TabController> _tabController;  // a page for each result, named after it
    Ref<Scrivo> _txtNotSupported;
    Ref<Button> _btnOk;
    Service<const CustomBuildData> _buildData;
    Service<const DynamicTexts> _texts;
    Service<Topic<RewardFlight>> _flights;
};
