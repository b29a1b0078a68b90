#pragma once
#include "Common/Network/ConnectingDialog.h"

class DynamicTexts;
class InputField;
class MyProfile;
class PlayerPrefsPro;
class ProgressionDataManager;
class Toast;
struct ContactUsData;
struct IOnlineTime;

// A form that goes to the operators: a message, or the request to delete the account.
class ContactUsDialog : public AnimatedUIAsync<ContactUsDialog>
{
public:
    // The preference that tells when this device asked for the player's deletion.
    static std::string DeletionKey(const MyProfile& myProfile);

    void SetSubject(std::string_view key);  // for good; the form becomes a request for deletion

    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> Submit();
    ContactUsData ReadForm() const;
    void AllowSubmitting();

    Ref<InputField> _txtUserId, _txtSubject, _txtEmail, _txtDesc;
    Ref<Button> _btnSubmit;

    Service<MyProfile> _myProfile;
    Service<DynamicTexts> _dynamicTexts;
    Service<ProgressionDataManager> _progressionDataManager;
    Service<IOnlineTime> _onlineTime;
    Service<ConnectingDialog::Factory> _connectingDialog;
    Service<Toast> _toast;
    Service<PlayerPrefsPro> _preferences;

    bool _isDeleteAccount = false;
};
