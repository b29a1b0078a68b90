#pragma once
#include "Meta/Profile/Editor/ProfileTabHandler.h"

class AvatarList;
class DynamicTexts;
class ProfileBadgeItem;
class Toast;
struct AvatarDef;

// The badges, won or not.
class BadgeTabHandler : public ProfileTabHandler
{
public:
    void Fields(FieldList& f) override;

private:
    void AddItems() override;
    void AddBadge(const AvatarDef& badge);
    void Select(const ProfileBadgeItem& item, const AvatarDef& badge);

    AssetRef<Template> _badgeItem;
    Service<AvatarList> _avatarList;
    Service<DynamicTexts> _dynamicTexts;
    Service<Toast> _toast;
};
