#pragma once
#include "Engine/Services/Service.h"
#include "Meta/Account/SignIn/IOutsideSignIn.h"
#include "Meta/Account/SignIn/SignInSheet.h"

// For a device without outside services. Its token is the name that was typed, for which nobody vouches: a server takes
// it only when told to.
class StandInSignIn : public Object, public IOutsideSignIn
{
public:
    Task<ResponseOf<std::string>> GetToken(SignInProvider provider) override;

private:
    Service<SignInSheet::Factory> _sheet;
};
