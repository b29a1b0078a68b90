#pragma once
#include "Meta/Account/SignIn/SignInProvider.h"
#include "Meta/Profile/Editor/ProfileItem.h"

class AccountLink;
class AvatarList;
class DynamicTexts;
class MyProfile;
class Scrivo;

// The picture of an outside account; until there is one, the way to sign in with it.
class ProfileImageItem : public ProfileItem
{
public:
    void SetItemData(const SignInProvider& provider);
    std::string Address() const;  // of the picture; empty when there is none
    Task<> SignIn();

    void Fields(FieldList& f) override;

private:
    Task<> ShowPicture();

    Ref<Scrivo> _txtProvider;
    Service<MyProfile> _profile;
    Service<AvatarList> _avatarList;
    Service<AccountLink> _link;
    Service<DynamicTexts> _texts;
    SignInProvider _provider = GoogleSignIn;
};
