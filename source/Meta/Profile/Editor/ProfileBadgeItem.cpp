#include "Meta/Profile/Editor/ProfileBadgeItem.h"
#include "Common/Menu/MenuMessages.h"
#include "Framework/Storage/MergeGridData.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Rewards/MergePrizeRewards.h"
#include "Meta/Widgets/Avatars/AvatarList.h"

void ProfileBadgeItem::SetItemData(const AvatarDef& avatarDef)
{
    Show(avatarDef.Avatar, !avatarDef.UnlockAt.empty() && !_mergeData->IsItemUnlocked(avatarDef.UnlockAt));
    _badgeObj->SetActive(!avatarDef.Id.empty() && _preferences->GetString(NewProfileBadgeKey) == avatarDef.Id);
}

void ProfileBadgeItem::SelectAvatar()
{
    ProfileItem::SelectAvatar();
    if (!_badgeObj->IsActiveSelf()) return;
    _badgeObj->SetActive(false);
    _preferences->DeleteKey(NewProfileBadgeKey);
    _preferences->Save();
    _badgeUpdatePub->Publish();
}

void ProfileBadgeItem::Fields(FieldList& f)
{
    ProfileItem::Fields(f);
    f.FIELDS(_badgeObj);
}
