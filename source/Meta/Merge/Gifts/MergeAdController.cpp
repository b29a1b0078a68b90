#include "Meta/Merge/Gifts/MergeAdController.h"

#include "Common/Ads/AdPause.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Time/IOnlineTime.h"
#include "Meta/Merge/Screen/MergePrizeReveal.h"

void MergeAdController::Created()
{
    _walletUpdates->Subscribe(Life(), [this](const DoneWalletUpdate&) { ShowTimer().Forget(); });
}

void MergeAdController::Started()
{
    OnPress(*_btnTimerPanel, [this] { return OpenAdPanel(); });
    ShowTimer().Forget();
}

Task<> MergeAdController::ShowTimer()
{
    _txtAdTimer->Stop();
    if (const int64_t end = MergePause.End(*_wallet, *_onlineTime); _onlineTime->UtcNowOffset() < end)
    {
        ShowPanel(false);
        co_await _txtAdTimer->Run(end);
    }
    ShowPanel(true);
}

void MergeAdController::ShowPanel(bool isReady)
{
    _readyPanel->SetActive(isReady);
    _txtAdTimer->Owner().SetActive(!isReady);
}

Task<> MergeAdController::OpenAdPanel()
{
    const Ref<MergeAdDialog> dialog = co_await _adDialog->Create();
    dialog->SetReveal(*_reveal);
}

void MergeAdController::Fields(FieldList& f) { f.FIELDS(_btnTimerPanel, _txtAdTimer, _readyPanel, _reveal); }
