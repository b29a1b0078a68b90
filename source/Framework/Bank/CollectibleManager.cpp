#include "Framework/Bank/CollectibleManager.h"

Task<Response> CollectibleManager::SourceCollectibles(BankItemsDTO items)
{
    Response response = co_await _bankApi->CollectiblesSource(std::move(items));
    _needWalletUpdate->Publish();
    co_return response;
}
