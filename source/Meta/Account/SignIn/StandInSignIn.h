#pragma once
#include "Meta/Account/SignIn/IOutsideSignIn.h"
#include "Meta/Account/SignIn/SignInSheet.h"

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
