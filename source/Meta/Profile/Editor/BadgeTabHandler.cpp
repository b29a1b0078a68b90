#include "Meta/Profile/Editor/BadgeTabHandler.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Text/DynamicTexts.h"
#include "Meta/Profile/Editor/ProfileBadgeItem.h"
#include "Meta/Widgets/Avatars/AvatarList.h"

void BadgeTabHandler::AddItems()
{
    AddBadge({.Avatar = _avatarList->DefaultBadge});  // to wear none
    for (const AvatarDef& badge : _avatarList->Badges) AddBadge(badge);
}

void BadgeTabHandler::AddBadge(const AvatarDef& badge)
{
    auto& item = AddNewItem<ProfileBadgeItem>(*_badgeItem);
    item.SetItemData(badge);
    item.SetSelected(Chosen().Badge == badge.Id);
    item.SelectAction = [this, &item, badge] { Select(item, badge); };
}

void BadgeTabHandler::Select(const ProfileBadgeItem& item, const AvatarDef& badge)
{
    if (item.IsLocked()) return _toast->Show(_dynamicTexts->GetText("UnlockAtMerge", badge.UnlockLevel));
    AvatarData changed = Chosen();
    changed.Badge = badge.Id;
    Choose(item, changed);
}

void BadgeTabHandler::Fields(FieldList& f)
{
    ProfileTabHandler::Fields(f);
    f.FIELDS(_badgeItem);
}
