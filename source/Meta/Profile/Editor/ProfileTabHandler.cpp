#include "Meta/Profile/Editor/ProfileTabHandler.h"
#include "Engine/Interface/ScrollView.h"

void ProfileTabHandler::OnEnabled()
{
    _editProfileDialog = Need(Owner().FindInParents<EditProfileDialog>(), "the editor around a tab");
    DeleteAllItems();
    AddItems();
    _scroll->SetNormalisedPosition({0, 1});
}

void ProfileTabHandler::DeleteAllItems()
{
    for (const Ref<ProfileItem>& item : std::exchange(_profileItemList, {}))
    {
        item->Owner().SetActive(false);
        item->Owner().Destroy();
    }
}

void ProfileTabHandler::Choose(const ProfileItem& item, AvatarData avatar)
{
    for (const Ref<ProfileItem>& listed : _profileItemList) listed->SetSelected(listed.Get() == &item);
    _editProfileDialog->SetUserAvatar(std::move(avatar));
}

void ProfileTabHandler::Fields(FieldList& f) { f.FIELDS(_parent, _scroll); }
