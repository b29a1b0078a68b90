#include "Meta/Account/Support/PrivacyDialog.h"
#include "Common/Links/PrivacyController.h"
#include "Common/Menu/DialogFlows.h"
#include "Meta/Account/AccountAddresses.h"

void PrivacyDialog::Created()
{
    AnimatedDialog::Created();
    OnPress(
        *_btnDeleteAccount, [this] { return CloseThen(*this, [this] { return Task<>(_deleteAccDialog->Create()); }); });
    _policy->Site = _addresses->PrivacySite;
    _policy->Owner().SetActive(!_policy->Site.empty());
}

void PrivacyDialog::Fields(FieldList& f) { f.FIELDS(_btnDeleteAccount, _policy); }
