#include "Common/Network/ConnectionDialogs.h"
#include "Common/Controls/TabController.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Base/EnumNames.h"
#include "Engine/Interface/Group.h"

// A change of scenes stops all motions. A dialog that outlives it must not stay half open, taking the touches unseen.
static void FinishOpeningWhenStopped(AnimatedDialog& dialog)
{
    const Ref<Timeline> opening = dialog.Options().Sequence;
    opening->Stopped.Subscribe(dialog.Life(), [opening, isOpening = true](const TimelineStopped&) mutable {
        if (std::exchange(isOpening, false) && opening) opening->SetPlace(opening->Length());
    });
}

void ConnectingDialog::SetInvisibleMode()
{
    if (Ref<Timeline> opening = std::exchange(Options().Sequence, {})) opening->Stop();
    _canvasGroup->Opacity = 0;
}

// It fades in only after a moment, so that a quick answer does not make the screen flicker.
Task<> ConnectingDialog::CloseAnimatedAsync()
{
    if (_canvasGroup->Opacity == 0) SetInvisibleMode();
    return AnimatedDialog::CloseAnimatedAsync();
}

void ConnectingDialog::Fields(FieldList& f) { f("_canvasGroup", _canvasGroup); }

// A mode and its invisible twin share a page.
static std::string_view FailurePageOf(ConnectionType type)
{
    constexpr std::string_view Invisible = "Invisible";
    const std::string_view name = EnumNames<ConnectionType>.at(size_t(type));
    return name.starts_with(Invisible) ? name.substr(Invisible.size()) : name;
}

void ConnectFailDialog::Init(FailedConnection failed, RetryDelegate retryDelegate, CancelDelegate cancelDelegate)
{
    _connectionType = failed.Type;
    _retryDelegate = std::move(retryDelegate);
    _cancelDelegate = std::move(cancelDelegate);
}

void ConnectFailDialog::Started()
{
    FinishOpeningWhenStopped(*this);
    if (const std::string_view page = FailurePageOf(_connectionType); _tabController->FindItem(page))
        _tabController->ActivateItem(page);
    for (const Ref<Button>& button : {_btnRetry, _btnRCRetry})
        if (_retryDelegate) button->AddListener([this] { _retryDelegate(); }, Life());
    for (const Ref<Button>& button : {_btnCancel, _btnRCCancel})
        if (_cancelDelegate) button->AddListener([this] { _cancelDelegate(); }, Life());
}

void ConnectFailDialog::Fields(FieldList& f)
{
    f("_tabController", _tabController)("_btnRetry", _btnRetry)("_btnRCRetry", _btnRCRetry);
    f("_btnCancel", _btnCancel)("_btnRCCancel", _btnRCCancel);
}

void FaultDialog::Created()
{
    AnimatedDialog::Created();
    FinishOpeningWhenStopped(*this);
    _btnOk->AddListener([this] { CloseAnimated(); }, Life());
}

void FaultDialog::SetFault(std::string_view faultKey)
{
    const std::string usual = _dynamicTexts->GetText("DefaultFaultMessage", "");
    const bool hasOwnText = _dynamicTexts->Has(faultKey);  // a server may name any fault
    _txtFaultMessage->SetText(hasOwnText ? _dynamicTexts->GetText(faultKey, usual) : usual);
}

void FaultDialog::Fields(FieldList& f) { f("_txtFaultMessage", _txtFaultMessage)("_btnOk", _btnOk); }
