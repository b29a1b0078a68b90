#include "Meta/Profile/Editor/ProfileImageItem.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Users/MyProfile.h"
#include "Meta/Account/SignIn/AccountLink.h"
#include "Meta/Widgets/Avatars/AvatarList.h"

void ProfileImageItem::SetItemData(const SignInProvider& provider)
{
    _provider = provider;
    _txtProvider->SetText(_texts->GetText(provider.NameKey));
    ShowPicture().Forget();
}

std::string ProfileImageItem::Address() const
{
    const Json* address = _profile->Profile() ? _profile->Profile()->FindMetaData(_provider.PictureMark) : nullptr;
    return address && address->IsText() ? address->AsText() : "";
}

Task<> ProfileImageItem::ShowPicture()
{
    AvatarData picture;
    picture.Type = AvatarType::URL;
    picture.Avatar = Address();
    _lockPanel->SetActive(picture.Avatar.empty());
    if (picture.Avatar.empty()) co_return;
    picture.UserId = _profile->Profile()->Id;
    const Emblem loaded = co_await _avatarList->GetAvatar(picture);
    if (Exists()) Show(loaded, false);
}

Task<> ProfileImageItem::SignIn()
{
    if (AccountLink::IsLinked(co_await _link->SignIn(_provider)) && Exists()) co_await ShowPicture();
}

void ProfileImageItem::Fields(FieldList& f)
{
    ProfileItem::Fields(f);
    f.FIELDS(_txtProvider);
}
