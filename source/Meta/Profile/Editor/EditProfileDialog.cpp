#include "Meta/Profile/Editor/EditProfileDialog.h"
#include "Common/Controls/TabController.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Network/NetworkCaller.h"
#include "Engine/Interface/InputField.h"
#include "Framework/Users/IUsersApi.h"
#include "Framework/Users/MyProfile.h"
#include "Framework/Utility/CleanName.h"
#include "Meta/Widgets/Avatars/AvatarPanel.h"

void EditProfileDialog::Started()
{
    SetUserAvatar(_myProfile->Profile() ? _myProfile->Profile()->Avatar() : AvatarData());
    _txtUserName->Set(_myProfile->Profile() ? _myProfile->Profile()->DisplayName : "");
    OnPress(*_btnSave, [this] { return BtnSaveChange(); });
    _btnAvatars->AddListener([this] { _tabController->ActivateItem("Avatar"); }, Life());
    _btnBadges->AddListener([this] { _tabController->ActivateItem("Badge"); }, Life());
    _tabController->ActivateItem("Avatar");
}

void EditProfileDialog::SetUserAvatar(AvatarData avatarData)
{
    _selectedAvatar = std::move(avatarData);
    _preview->SetPanel(_selectedAvatar);
}

Task<> EditProfileDialog::BtnSaveChange()
{
    ChangeProfileDTO change;
    change.DisplayName = CleanName(_txtUserName->Value());
    change.SetAvatar(_selectedAvatar);
    const Response response = co_await _networkCaller->Invoke(
        [this, change] { return Caught(_usersApi->ChangeProfile(change)); }, ConnectionType::ForceRetryCancel);
    if (response.IsSuccessful() && Exists()) CloseAnimated();
}

void EditProfileDialog::Fields(FieldList& f)
{
    f.FIELDS(_preview, _txtUserName, _btnSave, _btnAvatars, _btnBadges, _tabController);
}
