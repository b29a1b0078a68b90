#pragma once
#include "Common/Dialogs/AnimatedUI.h"

class DynamicTexts;
class InputField;
class IUsersApi;
class MyProfile;
class NetworkCaller;
class Toast;

// Where the player types the name that others see.
class ChangeNameDialog : public AnimatedUIAsync<ChangeNameDialog>
{
public:
    // It cannot be closed before a name has been sent; the action runs once the server has taken one.
    void SetMandatory(std::function<void()> completeAction);

    void Created() override;
    void Fields(FieldList& f) override;

private:
    Task<> BtnSaveClicked();
    void AllowClosing(bool isAllowed);

    Ref<InputField> _inputDisplayName;
    Ref<Button> _btnSave;
    Service<IUsersApi> _usersApi;
    Service<NetworkCaller> _networkCaller;
    Service<MyProfile> _myProfile;
    Service<Toast> _toast;
    Service<DynamicTexts> _dynamicTexts;
    bool _mandatory = false;
    std::function<void()> _completeAction;
};
