#pragma once
#include "Meta/Account/Support/ContactUsDialog.h"

// Tells what deleting the account means, and leads to the form that asks for it, once.
class DeleteAccountInfoDialog : public AnimatedUIAsync<DeleteAccountInfoDialog>
{
public:
    void Created() override;
    void Fields(FieldList& f) override { f.FIELDS(_btnRequest); }

private:
    Task<> ShowDeleteAccount();
    Task<> OpenForm();

    Ref<Button> _btnRequest;
    Service<ContactUsDialog::Factory> _deleteAccountFac;
    Service<MyProfile> _myProfile;
    Service<Toast> _toast;
    Service<DynamicTexts> _dynamicTexts;
    Service<PlayerPrefsPro> _preferences;
};
