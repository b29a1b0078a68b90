#pragma once
#include "Meta/Account/Support/DeleteAccountInfoDialog.h"

class PrivacyController;
struct AccountAddresses;

// What the game keeps about a player, and the way to have it deleted.
class PrivacyDialog : public AnimatedUIAsync<PrivacyDialog>
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    Ref<Button> _btnDeleteAccount;
    Ref<PrivacyController> _policy;  // on its button
    Service<DeleteAccountInfoDialog::Factory> _deleteAccDialog;
    Service<AccountAddresses> _addresses;
};
