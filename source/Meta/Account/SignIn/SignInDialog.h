#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Meta/Account/SignIn/SignInProvider.h"

class AccountLink;
class MyProfile;
class PlayerPrefsPro;

// A row for each outside service: a button to sign in with it, or a mark that the account is linked.
class SignInDialog : public AnimatedUIAsync<SignInDialog>
{
public:
    void Started() override;
    void Fields(FieldList& f) override { f.FIELDS(_google, _facebook, _apple); }

private:
    struct Row
    {
        Ref<Button> SignIn;
        Ref<SceneObject> SignedIn;

        void Show(bool isLinked) const;
        void Fields(FieldList& f) { f.FIELDS(SignIn, SignedIn); }
    };

    void Offer(const Row& row, const SignInProvider& provider);
    Task<> SignIn(Row row, SignInProvider provider);
    void KeepCustomId();

    Row _google, _facebook, _apple;
    Service<AccountLink> _link;
    Service<MyProfile> _myProfile;
    Service<PlayerPrefsPro> _preferences;
};
