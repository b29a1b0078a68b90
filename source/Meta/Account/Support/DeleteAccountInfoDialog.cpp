#include "Meta/Account/Support/DeleteAccountInfoDialog.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Text/DynamicTexts.h"
#include "Framework/Utility/PlayerPrefsPro.h"

void DeleteAccountInfoDialog::Created()
{
    AnimatedDialog::Created();
    OnPress(*_btnRequest, [this] { return ShowDeleteAccount(); });
}

Task<> DeleteAccountInfoDialog::ShowDeleteAccount()
{
    if (_preferences->HasKey(ContactUsDialog::DeletionKey(*_myProfile)))
    {
        _toast->Show(_dynamicTexts->GetText("DeleteAccountAlreadyExist"));
        return CloseAnimatedAsync();
    }
    return CloseThen(*this, [this] { return OpenForm(); });
}

Task<> DeleteAccountInfoDialog::OpenForm()
{
    const Ref<ContactUsDialog> form = co_await _deleteAccountFac->Create();
    form->SetSubject("DeleteAccountSubject");
}
