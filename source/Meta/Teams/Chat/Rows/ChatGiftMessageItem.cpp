#include "Meta/Teams/Chat/Rows/ChatGiftMessageItem.h"

#include "Common/Dialogs/Toast.h"
#include "Common/Dialogs/ToastGift.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/ProgressBar.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Base/Cancel.h"
#include "Engine/Base/Log.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/IBankApi.h"
#include "Framework/Exchanges/IExchangeApi.h"
#include "Framework/Network/Response.h"
#include "Framework/Offline/OfflineDataValidator.h"
#include "Framework/Storage/StorageTopics.h"
#include "Meta/Teams/Chat/TeamChatBoard.h"
#include <algorithm>

void ChatGiftMessageItem::Created()
{
    _exchangesUpdates->Subscribe(Life(), [this](const DoneExchangesUpdate& update) { OnExchangeUpdated(update); });
    for (Button* look : {_btnHelpActive.Get(), _btnHelpDeactive.Get()})
        if (look) OnPress(*look, [this] { return Btn_Help_Click(); });
}

void ChatGiftMessageItem::SetItemData(MessageData data)
{
    ChatMessageItem::SetItemData(std::move(data));
    if (const ExchangeItem* request = FindInInbox()) _exchangeItem = *request;
    _progress->Set(_exchangeItem.ReceivedAmount, _exchangeItem.MaxAmount);
    SetHelpButton();
}

const ExchangeItem* ChatGiftMessageItem::FindInInbox() const
{
    const auto found = std::ranges::find(_exchangesInbox->Items, Data().content, &ExchangeItem::Id);
    return found == _exchangesInbox->Items.end() ? nullptr : &*found;
}

void ChatGiftMessageItem::SetHelpButton()
{
    const bool hasHelped = _exchangeItem.DonatedAmount > 0;
    if (_btnHelpActive) _btnHelpActive->Owner().SetActive(!hasHelped);
    if (_btnHelpDeactive) _btnHelpDeactive->Owner().SetActive(hasHelped);
}

Task<> ChatGiftMessageItem::Btn_Help_Click()
{
    if (_exchangeItem.DonatedAmount > 0) co_return _toast->Show(_texts->GetText("AlreadyHelped"));
    if (_isLeaving) co_return;  // others have filled it

    _underAnim = true;
    const Response sent = co_await _exchangeApi->SendGift({.ExchangeId = _exchangeItem.Id, .Amount = 1});
    if (!sent.IsFault()) _validator->SyncAgain();  // the server has paid for it, also when its answer was lost
    if (sent.IsSuccessful())
    {
        _bankApi->Source(RewardForHelp(), false).Forget();
        if (_toastGift)
        {
            _toastGift->Owner().SetActive(true);
            co_await _toastGift->PlayToast({BankId::Coin, HelpReward}, true).Ended();
        }
    }
    else
    {
        Log::Warning("SendGiftError: {0}", sent.ErrorMessage());
        _toast->Show(_texts->GetText("ServerError"));
    }
    _underAnim = false;
}

void ChatGiftMessageItem::OnExchangeUpdated(const DoneExchangesUpdate& update)
{
    constexpr double FullBarSeconds = 1;
    if (update.Item && update.Item->Id == _exchangeItem.Id)
    {
        // What the server tells the whole team cannot say what this player has given.
        const int donated = std::max(_exchangeItem.DonatedAmount, update.Item->DonatedAmount);
        _exchangeItem = *update.Item;
        _exchangeItem.DonatedAmount = donated;
        _progress->CountTo(_exchangeItem.ReceivedAmount, _exchangeItem.MaxAmount).Forget();
        SetHelpButton();
    }
    if (_isLeaving || FindInInbox()) return;
    Remove(_exchangeItem.ReceivedAmount >= _exchangeItem.MaxAmount ? FullBarSeconds : 0).Forget();
}

Task<> ChatGiftMessageItem::Remove(double afterSeconds)
{
    constexpr double LongestToastWait = 5;  // seconds
    _isLeaving = true;
    const CancelToken waitedEnough = Owner().Loop().After(LongestToastWait);
    co_await Delay(afterSeconds, Life());
    co_await WaitWhile([&] { return _underAnim && !waitedEnough.IsCancelled(); }, Life());
    Board().DeleteMessage(Data().messageId);
}

void ChatGiftMessageItem::Fields(FieldList& f)
{
    ChatMessageItem::Fields(f);
    f.FIELDS(_progress, _btnHelpActive, _btnHelpDeactive, _toastGift);
}
