#include "Meta/Account/Update/UpdateDialog.h"
#include "Common/Shop/Store/IStoreIntent.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"

void UpdateDialog::Created()
{
    AnimatedDialog::Created();
    _btnUpdate->AddListener([this] { _storeIntent->OpenAppPage(); }, Life());
}

void UpdateDialog::SetValue(const VersionData& data)
{
    _txtMessage->SetText(
        _dynamicTexts->GetText(data.mandatory ? "UpdateDialogMessageForce" : "UpdateDialogMessageOptional"));
    CloseButton()->Interactable = !data.mandatory;
    CloseButton()->Owner().SetActive(!data.mandatory);
}

void UpdateDialog::Fields(FieldList& f) { f.FIELDS(_txtMessage, _btnUpdate); }
