#include "Meta/Merge/Gifts/MergeAdDialog.h"

#include "Common/Ads/AdPause.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Common/Push/LocalPushManager.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Group.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Merge/DimmedButton.h"
#include "Meta/Merge/Screen/MergePrizeReveal.h"

void MergeAdDialog::SetReveal(MergePrizeReveal& reveal) { _reveal = reveal; }

void MergeAdDialog::Started()
{
    OnPress(*_btnView, [this] { return ShowAdd(); });
    ShowTimer().Forget();
}

Task<> MergeAdDialog::ShowTimer()
{
    if (const int64_t end = MergePause.End(*_wallet, *_onlineTime); _onlineTime->UtcNowOffset() < end)
    {
        SetUsableOrDim(*_btnView, false);
        co_await _countdown->Run(end);
    }
    SetUsableOrDim(*_btnView, true);
    _txtTimer->SetText(_texts->GetText("ReadyTitle"));
}

Task<> MergeAdDialog::ShowAdd()
{
    if (!_adManager->IsReady()) co_return _toast->Show(_texts->GetText("AdsNotReady"));

    const Vector3 start = _btnView->Owner().Position();
    if (!co_await _adManager->ShowRewardedAd(AdPlacement::Merge)) co_return;
    BeginPause();
    if (Exists()) CloseAnimated();
    co_await _reveal->ShowMergeAdPrize(Gems, start);
}

void MergeAdDialog::BeginPause()
{
    MergePause.Begin(*_bank, *_wallet, *_onlineTime);
    _preferences->SetInt(LocalPushManager::MergeAdViewedKey, 1);
    _preferences->Save();
    _pushManager->SetLocalNotifications();
}

void MergeAdDialog::Fields(FieldList& f) { f.FIELDS(_btnView, _countdown, _txtTimer); }
