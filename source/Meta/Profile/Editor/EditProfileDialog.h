#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Framework/Users/AvatarData.h"

class AvatarPanel;
class InputField;
class IUsersApi;
class MyProfile;
class NetworkCaller;
class TabController;

// Where the player chooses name, avatar and badge. It works on a copy: nothing changes before the server has saved it.
class EditProfileDialog : public AnimatedUIAsync<EditProfileDialog>
{
public:
    const AvatarData& GetCurrentAvatarData() const { return _selectedAvatar; }
    void SetUserAvatar(AvatarData avatarData);

    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> BtnSaveChange();

    Ref<AvatarPanel> _preview;
    Ref<InputField> _txtUserName;
    Ref<Button> _btnSave, _btnAvatars, _btnBadges;
    Ref<TabController> _tabController;

    Service<MyProfile> _myProfile;
    Service<NetworkCaller> _networkCaller;
    Service<IUsersApi> _usersApi;

    AvatarData _selectedAvatar;
};
