#include "Meta/Account/SignIn/SignInSheet.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Interface/InputField.h"

Task<ResponseOf<std::string>> SignInSheet::Ask(SignInProvider provider)
{
    _txtProvider->SetText(_texts->GetText(provider.NameKey));
    _btnSignIn->AddListener([this] { SignIn(); }, Life());
    _btnFail->AddListener([this] { CloseWith(Response::Error(ResponseException("failed on request"))); }, Life());
    co_await WaitUntilCloseClicked();
    co_return _token;
}

void SignInSheet::SignIn()
{
    if (_inputAccount->Value().empty()) _inputAccount->Focus();
    else CloseWith(ResponseOf<std::string>::With(_inputAccount->Value()));
}

void SignInSheet::CloseWith(ResponseOf<std::string> token)
{
    _token = std::move(token);
    CloseAnimated();
}

void SignInSheet::Fields(FieldList& f) { f.FIELDS(_txtProvider, _inputAccount, _btnSignIn, _btnFail); }
