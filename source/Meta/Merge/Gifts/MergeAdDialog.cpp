#include "Meta/Merge/Gifts/MergeAdDialog.h"

#include "Common/Ads/AdManager.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/Countdown.h"
#include "Common/Push/LocalPushManager.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/Group.h"
#include "Framework/Bank/SetAmount.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Merge/DimmedButton.h"
#include "Meta/Merge/Screen/MergePrizeReveal.h"

void MergeAdDialog::Init(UserWallet& wallet, IOnlineTime& onlineTime, DynamicTexts& texts, AdManager& adManager,
    Toast& toast, IBankApi& bank, PlayerPrefsPro& preferences, LocalPushManager& pushManager)
{
    _wallet = &wallet;
    _onlineTime = &onlineTime;
    _texts = &texts;
    _adManager = &adManager;
    _toast = &toast;
    _bank = &bank;
    _preferences = &preferences;
    _pushManager = &pushManager;
}

int64_t MergeAdDialog::EndOfPause(const UserWallet& wallet, const IOnlineTime& onlineTime)
{
    return onlineTime.EndOfPause(wallet[ReadyTimeId], AdManager::MergeAdCooldown);
}

void MergeAdDialog::SetReveal(MergePrizeReveal& reveal) { _reveal = reveal; }

void MergeAdDialog::Started()
{
    OnPress(*_btnView, [this] { return ShowAdd(); });
    ShowTimer().Forget();
}

Task<> MergeAdDialog::ShowTimer()
{
    if (const int64_t end = EndOfPause(*_wallet, *_onlineTime); _onlineTime->UtcNowOffset() < end)
    {
        SetUsableOrDim(*_btnView, false);
        co_await _countdown->Run(end);
    }
    SetUsableOrDim(*_btnView, true);
    _txtTimer->SetText(_texts->GetText("ReadyTitle", ""));
}

Task<> MergeAdDialog::ShowAdd()
{
    if (!_adManager->IsReady()) co_return _toast->Show(_texts->GetText("AdsNotReady", ""));

    const Vector3 start = _btnView->Owner().Position();
    if (!co_await _adManager->ShowRewardedAd(AdPlacement::Merge)) co_return;
    BeginPause();
    if (Exists()) CloseAnimated();
    co_await _reveal->ShowMergeAdPrize(Gems, start);
}

void MergeAdDialog::BeginPause()
{
    const int64_t end = _onlineTime->UtcNowOffset() + AdManager::MergeAdCooldown;
    SetAmount(*_bank, *_wallet, ReadyTimeId, end).Forget();
    _preferences->SetInt(LocalPushManager::MergeAdViewedKey, 1);
    _preferences->Save();
    _pushManager->SetLocalNotifications();
}

void MergeAdDialog::Fields(FieldList& f) { f("_btnView", _btnView)("_countdown", _countdown)("_txtTimer", _txtTimer); }
