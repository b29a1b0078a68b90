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
    void Init(AvatarList& avatarList, DynamicTexts& dynamicTexts, Toast& toast);
    void Fields(FieldList& f) override;

private:
    void AddItems() override;
    void AddBadge(const AvatarDef& badge);
    void Select(const ProfileBadgeItem& item, const AvatarDef& badge);

    std::shared_ptr<const Template> _badgeItem;
    AvatarList* _avatarList = nullptr;
    DynamicTexts* _dynamicTexts = nullptr;
    Toast* _toast = nullptr;
};
