#include "Meta/Teams/Chat/RequestGiftController.h"

#include "Common/Dialogs/Toast.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Engine/Services/AppEvents.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Exchanges/IExchangeApi.h"
#include "Framework/Inventory/UserInventory.h"
#include "Framework/Network/Response.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Sync/IStorageSync.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Users/MyProfile.h"
#include "Meta/Teams/TeamMembership.h"

void RequestGiftController::Created()
{
    _resumed->Subscribe(Life(), [this](const AppResumed&) {  // the clock may have been set back
        if (_btnRequestGiftDeactive->Owner().IsActiveSelf()) SetGiftTimer();
    });
    for (Button* look : {&*_requestGiftButton, &*_btnRequestGiftDeactive})
        OnPress(*look, [this] { return OnRequestGiftClicked(); });
}

Task<> RequestGiftController::OnRequestGiftClicked()
{
    if (std::ssize(_userInventory->Items) > _inventoryDef->MaxItems)
        co_return _toast->Show(_texts->GetText("InventoryIsFull", _inventoryDef->MaxItems));
    if (IsCoolingDown()) co_return _toast->Show(_texts->GetText("RequestTimer"));

    const Response response = co_await _exchangeApi->RequestGift({.Currency = BankId::Heart});
    // The server may know of a request that this device has not heard of: its answer was lost, or another device asked.
    if (!response.IsSuccessful()) co_await _storageSync->OnlineGet(*_myProfile);
    if (!Exists()) co_return;
    if (!response.IsSuccessful() && !IsCoolingDown()) co_return RequestFailed();
    SetGiftTimer();
    if (response.IsFault()) _toast->Show(_texts->GetText("RequestTimer"));
}

Task<> RequestGiftController::RunGiftTimer()
{
    StopGiftTimer();
    if (IsCoolingDown())
    {
        ShowReady(false);
        co_await _giftTimer->Run(_membership->NextGiftRequestTime());
    }
    ShowReady(true);
    _giftTimer->Owner().Get<Scrivo>().SetText(_texts->GetText("GiftRequestReady"));
    _exchangesUpdates->Publish();  // the tab's badge turns green
}

void RequestGiftController::StopGiftTimer() { _giftTimer->Stop(); }

void RequestGiftController::ShowReady(bool isReady)
{
    _requestGiftButton->Owner().SetActive(isReady);
    _btnRequestGiftDeactive->Owner().SetActive(!isReady);
}

bool RequestGiftController::IsCoolingDown() const
{
    return _membership->NextGiftRequestTime() > _onlineTime->UtcNowOffset();
}

void RequestGiftController::Fields(FieldList& f) { f.FIELDS(_requestGiftButton, _btnRequestGiftDeactive, _giftTimer); }
