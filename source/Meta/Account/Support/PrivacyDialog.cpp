#include "Meta/Account/Support/PrivacyDialog.h"
#include "Common/Menu/DialogFlows.h"
#include "Engine/Web/Device.h"
#include "Meta/Account/AccountAddresses.h"

void PrivacyDialog::Init(DeleteAccountInfoDialog::Factory& deleteAccDialog, LoadingPanel& loading, Device& device,
    AccountAddresses& addresses)
{
    _deleteAccDialog = &deleteAccDialog;
    _loading = &loading;
    _device = &device;
    _addresses = &addresses;
}

void PrivacyDialog::Created()
{
    AnimatedDialog::Created();
    OnPress(*_btnDeleteAccount, [this] { return ShowDeleteAccount(); });
    _btnPolicy->Owner().SetActive(!_addresses->PrivacyPolicy.empty());
    _btnPolicy->AddListener([this] { _device->Open(_addresses->PrivacyPolicy); }, Life());
}

Task<> PrivacyDialog::ShowDeleteAccount()
{
    TouchBlock block(_loading);
    co_await CloseAnimatedAsync();
    co_await _deleteAccDialog->Create();
}
