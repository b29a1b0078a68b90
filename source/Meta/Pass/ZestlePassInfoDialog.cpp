#include "Meta/Pass/ZestlePassInfoDialog.h"
#include "Common/Text/Scrivo.h"
#include "Meta/Pass/PassText.h"

void ZestlePassInfoDialog::Created()
{
    AnimatedDialog::Created();
    _txtInfo->SetText(PassText(*_texts, "ZestlePass_Info_Desc"));
}

void ZestlePassInfoDialog::Fields(FieldList& f) { f.FIELDS(_txtInfo); }
