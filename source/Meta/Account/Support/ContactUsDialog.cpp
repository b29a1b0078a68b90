#include "Meta/Account/Support/ContactUsDialog.h"
#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Common/Controls/SetUsableOrGrey.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Interface/InputField.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/PlayerPrefsPro.h"

static std::string UsernameIn(const MyProfile& myProfile)
{
    return myProfile.Profile() ? myProfile.Profile()->Username : "";
}

std::string ContactUsDialog::DeletionKey(const MyProfile& myProfile)
{
    return "Delete_Account_" + UsernameIn(myProfile);
}

void ContactUsDialog::Started()
{
    _txtUserId->ReadOnly = true;
    _txtUserId->Set(UsernameIn(*_myProfile));
    OnPress(*_btnSubmit, [this] { return Submit(); });
    _txtSubject->Changed.Subscribe(Life(), [this](const std::string&) { AllowSubmitting(); });
    AllowSubmitting();
}

void ContactUsDialog::SetSubject(std::string_view key)
{
    _txtSubject->ReadOnly = true;
    _txtSubject->Set(_dynamicTexts->GetText(key, key));
    _isDeleteAccount = true;
}

void ContactUsDialog::AllowSubmitting() { SetUsableOrGrey(*_btnSubmit, !_txtSubject->Value().empty()); }

ContactUsData ContactUsDialog::ReadForm() const
{
    ContactUsData form;
    form.UserId = UsernameIn(*_myProfile);
    form.Subject = _txtSubject->Value();
    form.Email = _txtEmail->Value();
    form.Description = _txtDesc->Value();
    form.SetTime(_onlineTime->UtcNow());
    return form;
}

Task<> ContactUsDialog::Submit()
{
    constexpr double TimeLimit = 5;  // seconds
    const ContactUsData form = ReadForm();
    const Ref<ConnectingDialog> waiting = co_await _connectingDialog->Create();
    const bool isAccepted =
        co_await _progressionDataManager->SendContactUsDataHandler(form, Owner().In().Loop().After(TimeLimit));
    co_await waiting->CloseAnimatedAsync();
    _toast->Show(_dynamicTexts->GetText(isAccepted ? "ContactUs_Succeed" : "ContactUs_Failed"));
    if (!isAccepted) co_return;
    if (_isDeleteAccount)
    {
        _preferences->SetString(DeletionKey(*_myProfile), form.RequestTime.value_or(""));
        _preferences->Save();
    }
    if (Exists()) CloseAnimated();
}

void ContactUsDialog::Fields(FieldList& f) { f.FIELDS(_txtUserId, _txtSubject, _txtEmail, _txtDesc, _btnSubmit); }
