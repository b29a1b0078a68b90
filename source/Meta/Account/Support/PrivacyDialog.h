#pragma once
#include "Meta/Account/Support/DeleteAccountInfoDialog.h"

class Device;
struct AccountAddresses;

// What the game keeps about a player, and the way to have it deleted.
class PrivacyDialog : public AnimatedUIAsync<PrivacyDialog>
{
public:
    void Init(DeleteAccountInfoDialog::Factory& deleteAccDialog, LoadingPanel& loading, Device& device,
        AccountAddresses& addresses);
    void Created() override;
    void Fields(FieldList& f) override { f("_btnDeleteAccount", _btnDeleteAccount)("_btnPolicy", _btnPolicy); }

private:
    Task<> ShowDeleteAccount();

    Ref<Button> _btnDeleteAccount, _btnPolicy;
    DeleteAccountInfoDialog::Factory* _deleteAccDialog = nullptr;
    LoadingPanel* _loading = nullptr;
    Device* _device = nullptr;
    AccountAddresses* _addresses = nullptr;
};
