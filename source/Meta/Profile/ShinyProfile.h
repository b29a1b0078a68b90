#pragma once
#include "Engine/Scene/Component.h"

class AvatarPanel;
class MyProfile;
class ShinyScrivo;
struct IOnlineTime;

// How the player's name and avatar would look with the pass.
class ShinyProfile : public Component
{
public:
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Ref<AvatarPanel> _userAvatar;
    Ref<ShinyScrivo> _txtName;
    Service<MyProfile> _myProfile;
    Service<IOnlineTime> _onlineTime;
};
