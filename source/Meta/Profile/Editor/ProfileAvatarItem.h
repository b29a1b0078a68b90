#pragma once
#include "Meta/Profile/Editor/ProfileItem.h"

class DynamicTexts;
class Scrivo;
class UserWallet;
struct AvatarDef;

// One of the game's own avatars, which levels unlock.
class ProfileAvatarItem : public ProfileItem
{
public:
    void SetItemData(const AvatarDef& avatarDef);
    bool IsLocked() const;
    std::string UnlockText() const;

    void Fields(FieldList& f) override;

private:
    Ref<Scrivo> _txtUnlock;
    int _unlockLevel = 0;
    Service<UserWallet> _userWallet;
    Service<DynamicTexts> _dynamicTexts;
};
