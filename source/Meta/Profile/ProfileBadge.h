#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"

class PlayerPrefsPro;
struct ProfileBadgeUpdate;

// A marker on the way to a new badge: on the menu's tab, on the profile page and in the editor.
class ProfileBadge : public Component
{
public:
    void Init(PlayerPrefsPro& preferences, Topic<ProfileBadgeUpdate>& badgeUpdate);
    void Created() override { SetBadgePanel(); }
    void Fields(FieldList& f) override;

private:
    void SetBadgePanel();

    Ref<SceneObject> _greenBadgePanel;
    PlayerPrefsPro* _preferences = nullptr;
};
