#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Meta/Account/SignIn/SignInProvider.h"

class DynamicTexts;
class InputField;
class Scrivo;

// Stands where an outside service would ask for its password: the player names an account, cancels, or lets it fail.
class SignInSheet : public AnimatedUIAsync<SignInSheet>
{
public:
    Task<ResponseOf<std::string>> Ask(SignInProvider provider);  // ends with the choice, while the sheet closes

    void Fields(FieldList& f) override;

private:
    void SignIn();
    void CloseWith(ResponseOf<std::string> token);

    Ref<Scrivo> _txtProvider;
    Ref<InputField> _inputAccount;
    Ref<Button> _btnSignIn, _btnFail;
    Service<DynamicTexts> _texts;
    ResponseOf<std::string> _token = Response::Error(ResponseException("cancelled"));
};
