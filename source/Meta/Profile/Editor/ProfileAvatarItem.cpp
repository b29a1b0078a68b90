#include "Meta/Profile/Editor/ProfileAvatarItem.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Meta/Widgets/Avatars/AvatarList.h"

void ProfileAvatarItem::SetItemData(const AvatarDef& avatarDef)
{
    _unlockLevel = avatarDef.UnlockLevel;
    Show(avatarDef.Avatar, IsLocked());
    _txtUnlock->SetText(UnlockText());
}

bool ProfileAvatarItem::IsLocked() const { return (*_userWallet)[BankId::Level] < _unlockLevel; }

std::string ProfileAvatarItem::UnlockText() const { return _dynamicTexts->GetText("UnlockAtLevel", _unlockLevel + 1); }

void ProfileAvatarItem::Fields(FieldList& f)
{
    ProfileItem::Fields(f);
    f.FIELDS(_txtUnlock);
}
