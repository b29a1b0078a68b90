#include "Common/Shop/Storefront/CheeseSaleDialog.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Common/Shop/Store/TravelDealLogic.h"
#include "Common/Shop/Storefront/PortableShop.h"

void CheeseSaleDialog::Started()
{
    _portableShop->PurchaseResultTask.Subscribe(Life(), [this](PurchaseResult result) {
        if (result == PurchaseResult::Succeed) CloseAnimated();
    });
    CloseAfter(*this, _timer->Run(_travelDeal->GetSalesEndTime())).Forget();
}

void CheeseSaleDialog::Fields(FieldList& f) { f.FIELDS(_portableShop, _timer); }
