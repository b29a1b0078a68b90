#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"

class PlayerPrefsPro;
struct ProfileBadgeUpdate;

// A marker on the way to a new badge: on the menu's tab, on the profile page and in the editor.
class ProfileBadge : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void SetBadgePanel();

    Ref<SceneObject> _greenBadgePanel;
    Service<PlayerPrefsPro> _preferences;
    Service<Topic<ProfileBadgeUpdate>> _badgeUpdate;
};
