#include "Framework/Offline/OfflineRecord.h"
#include "Framework/Bank/RecordApi.h"
#include "Framework/Bank/WalletRules.h"
#include "Framework/Offline/OfflineBank.h"
#include "Framework/Offline/OfflineEvents.h"

Task<Response> OfflineRecord::AddRecord(BankItemsDTO records)
{
    EnqueueRequest(records, "AddRecord");
    WalletRules::CountOnlyNextLevel(*_userWallet, records);
    WalletRules::ResetCrownsFor(*_userWallet, records.Items);
    _offlineBank->SourceNoSend(records);
    _offlineEvents->AddRecords(records.Items);
    co_return Response::Success();
}

Task<Response> OfflineRecord::SendRequestToServer(PendingOfflineRequest request)
{
    if (request.Func != "AddRecord") FailUnknown(request);
    return _online->SendRecord(Convert<BankItemsDTO>(request), request.Stamp);
}
