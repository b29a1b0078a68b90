#include "Meta/Profile/Editor/AvatarTabHandler.h"
#include "Common/Dialogs/Toast.h"
#include "Meta/Profile/Editor/ProfileAvatarItem.h"
#include "Meta/Profile/Editor/ProfileImageItem.h"
#include "Meta/Widgets/Avatars/AvatarList.h"

void AvatarTabHandler::AddItems()
{
    AddPicture(GoogleSignIn);
    AddPicture(FacebookSignIn);
    AddAvatar({.Avatar = _avatarList->DefaultAvatar});
    for (const AvatarDef& avatarDef : _avatarList->Avatars) AddAvatar(avatarDef);
}

void AvatarTabHandler::AddPicture(const SignInProvider& provider)
{
    auto& item = AddNewItem<ProfileImageItem>(*_imageItem);
    item.SetItemData(provider);
    item.SetSelected(!item.Address().empty() && IsChosen(AvatarType::URL, item.Address()));
    item.SelectAction = [this, &item] {
        if (item.Address().empty()) item.SignIn().Forget();
        else Choose(item, ChosenWith(AvatarType::URL, item.Address()));
    };
}

void AvatarTabHandler::AddAvatar(const AvatarDef& avatarDef)
{
    auto& item = AddNewItem<ProfileAvatarItem>(*_avatarItem);
    item.SetItemData(avatarDef);
    item.SetSelected(IsChosen(AvatarType::Image, avatarDef.Id));
    item.SelectAction = [this, &item, id = avatarDef.Id] {
        if (item.IsLocked()) _toast->Show(item.UnlockText());
        else Choose(item, ChosenWith(AvatarType::Image, id));
    };
}

bool AvatarTabHandler::IsChosen(AvatarType type, const std::string& avatar) const
{
    return Chosen().Type == type && Chosen().Avatar == avatar;
}

AvatarData AvatarTabHandler::ChosenWith(AvatarType type, std::string avatar) const
{
    AvatarData changed = Chosen();
    changed.Type = type;
    changed.Avatar = std::move(avatar);
    return changed;
}

void AvatarTabHandler::Fields(FieldList& f)
{
    ProfileTabHandler::Fields(f);
    f.FIELDS(_imageItem, _avatarItem);
}
