#pragma once
#include "Meta/Account/SignIn/SignInProvider.h"

// The device's way to sign the player in with an outside service.
class IOutsideSignIn
{
public:
    virtual ~IOutsideSignIn() = default;
    virtual Task<ResponseOf<std::string>> GetToken(SignInProvider provider) = 0;  // a credential: never logged
};
