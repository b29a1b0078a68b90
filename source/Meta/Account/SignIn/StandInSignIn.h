#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Meta/Account/SignIn/IOutsideSignIn.h"

class DynamicTexts;
class InputField;
class Scrivo;

// Stands where an outside service would ask for its password: the player names an account, cancels, or lets it fail.
class SignInSheet : public AnimatedUIAsync<SignInSheet>
{
public:
    Task<ResponseOf<std::string>> Ask(SignInProvider provider);  // ends with the choice, while the sheet closes

    void Init(DynamicTexts& texts) { _texts = &texts; }
    void Fields(FieldList& f) override;

private:
    void SignIn();
    void CloseWith(ResponseOf<std::string> token);

    Ref<Scrivo> _txtProvider;
    Ref<InputField> _inputAccount;
    Ref<Button> _btnSignIn, _btnFail;
    ResponseOf<std::string> _token = Response::Error(ResponseException("cancelled"));
    DynamicTexts* _texts = nullptr;
};

// For a device without outside services. Its token is the name that was typed, for which nobody vouches: a server takes
// it only when told to.
class StandInSignIn : public Object, public IOutsideSignIn
{
public:
    explicit StandInSignIn(SignInSheet::Factory& sheet) : _sheet(sheet) {}
    Task<ResponseOf<std::string>> GetToken(SignInProvider provider) override;

private:
    SignInSheet::Factory& _sheet;
};
