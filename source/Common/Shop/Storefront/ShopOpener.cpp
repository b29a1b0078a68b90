#include "Common/Shop/Storefront/ShopOpener.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Text/DynamicTexts.h"

Task<> ShopOpener::OpenShop(ShopVisit visit)
{
    if (_open) co_return;
    if (!visit.ToastKey.empty()) _toast->Show(_texts->GetText(visit.ToastKey));
    _open = co_await _shops->Create();
    _open->SetCartType(visit.Cart);
    if (!visit.Path.empty()) _progression->purchaseData.SetPath(visit.Path, visit.Reason);
}
