#include "Framework/Bank/ItemManager.h"

Task<Response> ItemManager::ThenReadWallet(Task<Response> call)
{
    Response response = co_await call;
    _needWalletUpdate->Publish();
    co_return response;
}
