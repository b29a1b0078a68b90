#pragma once
#include "Meta/Account/Support/ContactUsDialog.h"

class LoadingPanel;

// Tells what deleting the account means, and leads to the form that asks for it, once.
class DeleteAccountInfoDialog : public AnimatedUIAsync<DeleteAccountInfoDialog>
{
public:
    void Init(ContactUsDialog::Factory& deleteAccountFac, MyProfile& myProfile, Toast& toast,
        DynamicTexts& dynamicTexts, PlayerPrefsPro& preferences, LoadingPanel& loading);
    void Created() override;
    void Fields(FieldList& f) override { f("_btnRequest", _btnRequest); }

private:
    Task<> ShowDeleteAccount();

    Ref<Button> _btnRequest;
    ContactUsDialog::Factory* _deleteAccountFac = nullptr;
    MyProfile* _myProfile = nullptr;
    Toast* _toast = nullptr;
    DynamicTexts* _dynamicTexts = nullptr;
    PlayerPrefsPro* _preferences = nullptr;
    LoadingPanel* _loading = nullptr;
};
