#include "Meta/Account/SignIn/StandInSignIn.h"

Task<ResponseOf<std::string>> StandInSignIn::GetToken(SignInProvider provider)
{
    const Ref<SignInSheet> sheet = co_await _sheet->Create();
    co_return co_await sheet->Ask(provider);
}
