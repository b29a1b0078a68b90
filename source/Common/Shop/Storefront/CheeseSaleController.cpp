#include "Common/Shop/Storefront/CheeseSaleController.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/EachMinute.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Common/Menu/Widgets/FeatureLock.h"
#include "Common/Shop/Store/Checkout.h"
#include "Common/Shop/Store/TravelDealLogic.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Storage/ZestlePassData.h"

void CheeseSaleController::Created()
{
    _walletUpdates->Subscribe(Life(), [this](const DoneWalletUpdate&) { SetPanelVisibility().Forget(); });
    _menuOpened->Subscribe(Life(), [this](const MenuOpened&) { SetPanelVisibility().Forget(); });
}

void CheeseSaleController::Started()
{
    OnPress(*_btnShowDialog, [this] { return Btn_ShowDialog_Clicked(); });
    SetPanelVisibility().Forget();
    EachMinute(*this, [this] { SetPanelVisibility().Forget(); }).Forget();
}

Task<> CheeseSaleController::SetPanelVisibility()
{
    const CancelToken check = _check.Begin();
    _timer->Stop();

    constexpr int OpensAt = TravelDealLogic::UNLOCK_LEVEL;
    const FeatureLock::State state = _lock->Show({_passDef->UnlockLevel, OpensAt, OpensAt + 1});
    bool isShown = state == FeatureLock::State::Locked && _travelDeal->IsTravelDealTimerActive();
    if (_travelDeal->IsTravelDealActive())
    {
        const Task<bool> isStoreReady = _checkout->WaitForStore();
        if (isStoreReady.IsPending()) Owner().SetActive(false);
        isShown = co_await isStoreReady;
        if (check.IsCancelled() || !Exists()) co_return;
    }
    Owner().SetActive(isShown);
    if (isShown) ShowTimer().Forget();
}

Task<> CheeseSaleController::ShowTimer()
{
    co_await _timer->Run(_travelDeal->GetSalesEndTime());
    SetPanelVisibility().Forget();
}

Task<> CheeseSaleController::Btn_ShowDialog_Clicked()
{
    if (_lock->Refuse()) co_return;
    Ref<CheeseSaleDialog> dialog = co_await _dialogs->Create();
    co_await WaitUntilGone(*dialog);
}

void CheeseSaleController::Fields(FieldList& f) { f.FIELDS(_btnShowDialog, _lock, _timer); }
