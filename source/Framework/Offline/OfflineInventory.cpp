#include "Framework/Offline/OfflineInventory.h"
#include "Framework/Inventory/InventoryApi.h"
#include "Framework/Offline/OfflineBank.h"

Task<Response> OfflineInventory::ClaimItem(std::string itemId)
{
    const BankItem item = _userInventory->Items.at(itemId).CurrencyItem;
    EnqueueRequest(itemId, "ClaimItem");
    _offlineBank->SourceNoSend(item);
    _userInventory->Items.Remove(itemId);
    _doneInventoryUpdatePub->Publish();
    co_return Response::Success();
}

Task<Response> OfflineInventory::SendRequestToServer(PendingOfflineRequest request)
{
    if (request.Func != "ClaimItem") FailUnknown(request);
    return _online->SendClaim(Convert<std::string>(request), request.Stamp);
}
