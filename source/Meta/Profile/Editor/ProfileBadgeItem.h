#pragma once
#include "Engine/Scene/SceneObject.h"
#include "Engine/Services/Topic.h"
#include "Meta/Profile/Editor/ProfileItem.h"

class MergeGridData;
class PlayerPrefsPro;
struct AvatarDef;
struct ProfileBadgeUpdate;

// A badge, which an item of the merge board unlocks. The newest carries a marker until it is tapped.
class ProfileBadgeItem : public ProfileItem
{
public:
    void SetItemData(const AvatarDef& avatarDef);
    bool IsLocked() const { return _lockPanel->IsActiveSelf(); }

    void Fields(FieldList& f) override;

private:
    void SelectAvatar() override;

    Ref<SceneObject> _badgeObj;
    Service<MergeGridData> _mergeData;
    Service<PlayerPrefsPro> _preferences;
    Service<Topic<ProfileBadgeUpdate>> _badgeUpdatePub;
};
