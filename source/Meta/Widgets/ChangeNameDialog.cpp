#include "Meta/Widgets/ChangeNameDialog.h"

#include "Common/Dialogs/Toast.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Network/NetworkCaller.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Interface/InputField.h"
#include "Framework/Users/IUsersApi.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Users/UserRequests.h"
#include "Framework/Utility/CleanName.h"

void ChangeNameDialog::Created()
{
    AnimatedDialog::Created();
    OnPress(*_btnSave, [this] { return BtnSaveClicked(); });
    _inputDisplayName->Submitted.Subscribe(Life(), [this](const std::string&) { _btnSave->Click(); });
    _inputDisplayName->Focus();
}

void ChangeNameDialog::SetMandatory(std::function<void()> completeAction)
{
    _completeAction = std::move(completeAction);
    _mandatory = true;
    AllowClosing(false);
}

Task<> ChangeNameDialog::BtnSaveClicked()
{
    const std::string name = CleanName(_inputDisplayName->Value());
    if (name.empty())
    {
        if (_mandatory) _toast->Show(_dynamicTexts->GetText("DisplayNameDesc"));
        else co_await CloseAnimatedAsync();
        co_return;
    }

    ChangeProfileDTO change;
    change.DisplayName = name;
    if (const UserProfile* profile = _myProfile->Profile()) change.SetAvatar(profile->Avatar());
    const Response response = co_await _networkCaller->Invoke(
        [this, change] { return Caught(_usersApi->ChangeProfile(change)); }, ConnectionType::ForceRetryCancel);
    if (!Exists()) co_return;

    AllowClosing(true);
    if (!response.IsSuccessful()) co_return;  // the call's own dialogs have told the player why

    const Task<> closing = CloseAnimatedAsync();
    if (_completeAction) _completeAction();
    co_await closing;  // keeps the button deaf
}

void ChangeNameDialog::AllowClosing(bool isAllowed)
{
    CloseButton()->Interactable = isAllowed;
    CloseButton()->Owner().SetActive(isAllowed);
}

void ChangeNameDialog::Fields(FieldList& f) { f.FIELDS(_inputDisplayName, _btnSave); }
