#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Services/Topic.h"
#include "Engine/Tasks/Task.h"
#include "Framework/Chat/MessageData.h"
#include "Framework/Exchanges/Exchanges.h"
#include "Meta/Teams/Chat/Rows/ChatMessageItem.h"

class Button;
class DynamicTexts;
class ExchangesInbox;
class IBankApi;
class IExchangeApi;
class OfflineDataValidator;
class ProgressBar;
class Toast;
class ToastGift;
struct DoneExchangesUpdate;

// A request for lives, with how many have come. Helping pays the helper; the row goes when the request has ended.
class ChatGiftMessageItem : public ChatMessageItem
{
public:
    void SetItemData(MessageData data) override;  // its content is the id of a request in the inbox

    void Created() override;
    void Fields(FieldList& f) override;

private:
    const ExchangeItem* FindInInbox() const;
    void SetHelpButton();
    Task<> Btn_Help_Click();
    void OnExchangeUpdated(const DoneExchangesUpdate& update);
    Task<> Remove(double afterSeconds);

    Ref<ProgressBar> _progress;
    Ref<Button> _btnHelpActive, _btnHelpDeactive;  // these and the toast are not on the player's own request
    Ref<ToastGift> _toastGift;

    Service<ExchangesInbox> _exchangesInbox;
    Service<IExchangeApi> _exchangeApi;
    Service<IBankApi> _bankApi;
    Service<OfflineDataValidator> _validator;
    Service<Toast> _toast;
    Service<DynamicTexts> _texts;
    Service<Topic<DoneExchangesUpdate>> _exchangesUpdates;

    ExchangeItem _exchangeItem;
    bool _underAnim = false;  // from a help to the end of its toast
    bool _isLeaving = false;
};
