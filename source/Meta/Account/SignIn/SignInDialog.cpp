#include "Meta/Account/SignIn/SignInDialog.h"
#include "Common/Menu/DialogFlows.h"
#include "Framework/Network/IConnection.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Account/SignIn/AccountLink.h"

void SignInDialog::Started()
{
    Offer(_google, GoogleSignIn);
    Offer(_facebook, FacebookSignIn);
    Offer(_apple, AppleSignIn);  // the template hides its row
    KeepCustomId();
}

void SignInDialog::Offer(const Row& row, const SignInProvider& provider)
{
    row.Show(_link->HasLink(provider));
    OnPress(*row.SignIn, [this, row, provider] { return SignIn(row, provider); });
}

Task<> SignInDialog::SignIn(Row row, SignInProvider provider)
{
    if (AccountLink::IsLinked(co_await _link->SignIn(provider)) && Exists()) row.Show(true);
}

void SignInDialog::KeepCustomId()
{
    const UserProfile* profile = _myProfile->Profile();
    const Json* customId = profile ? profile->FindMetaData(IConnection::CustomIdKey) : nullptr;
    if (!customId || !customId->IsText()) return;
    _preferences->SetString(IConnection::CustomIdKey, customId->AsText());
    _preferences->Save();
}

void SignInDialog::Row::Show(bool isLinked) const
{
    SignIn->Owner().SetActive(!isLinked);
    SignedIn->SetActive(isLinked);
}
