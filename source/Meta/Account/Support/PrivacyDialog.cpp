#include "Meta/Account/Support/PrivacyDialog.h"
#include "Common/Links/PrivacyController.h"
#include "Common/Menu/DialogFlows.h"
#include "Meta/Account/AccountAddresses.h"

void PrivacyDialog::Created()
{
    AnimatedDialog::Created();
    OnPress(*_btnDeleteAccount, [this] { return ShowDeleteAccount(); });
    _policy->Site = _addresses->PrivacySite;
    _policy->Owner().SetActive(!_policy->Site.empty());
}

Task<> PrivacyDialog::ShowDeleteAccount()
{
    TouchBlock block(_loading);
    co_await CloseAnimatedAsync();
    co_await _deleteAccDialog->Create();
}

void PrivacyDialog::Fields(FieldList& f) { f.FIELDS(_btnDeleteAccount, _policy); }
