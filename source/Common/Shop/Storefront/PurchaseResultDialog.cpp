#include "Common/Shop/Storefront/PurchaseResultDialog.h"
#include "Common/Controls/TabController.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Shell/CustomBuildData.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Base/EnumNames.h"

Task<> PurchaseResultDialog::Show(Factory& factory, PurchaseResult result)
{
    Ref<PurchaseResultDialog> dialog = co_await factory.Create();
    dialog->SetDialogData(result);
    co_await WaitUntilGone(*dialog);
}

void PurchaseResultDialog::Created()
{
    AnimatedDialog::Created();
    _btnOk->AddListener([this] { CloseAnimated(); }, Life());
}

void PurchaseResultDialog::SetDialogData(PurchaseResult result)
{
    _tabController->ActivateItem(EnumNames<PurchaseResult>[size_t(result)]);

    _txtNotSupported->SetText(FillIn(_texts->GetText("StoreNotSupported"), NameOf(_buildData->StoreName)));
}

void PurchaseResultDialog::Fields(FieldList& f) { f.FIELDS(_tabController, _txtNotSupported, _btnOk); }
