#include "Common/Network/FaultDialog.h"
#include "Common/Network/FinishOpening.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"

void FaultDialog::Created()
{
    AnimatedDialog::Created();
    FinishOpeningWhenStopped(*this);
    _btnOk->AddListener([this] { CloseAnimated(); }, Life());
}

void FaultDialog::SetFault(std::string_view faultKey)
{
    const std::string usual = _dynamicTexts->GetText("DefaultFaultMessage");
    const bool hasOwnText = _dynamicTexts->Has(faultKey);  // a server may name any fault
    _txtFaultMessage->SetText(hasOwnText ? _dynamicTexts->GetText(faultKey, usual) : usual);
}

void FaultDialog::Fields(FieldList& f) { f.FIELDS(_txtFaultMessage, _btnOk); }
