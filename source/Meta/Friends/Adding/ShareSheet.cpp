#include "Meta/Friends/Adding/ShareSheet.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Text/DynamicTexts.h"

void ShareSheet::Offer(const std::string& text, const std::string& link)
{
    _txtMessage->SetText(text);
    _txtLink->SetText(link);
    _btnCopy->AddListener([this, link] { Copy(link); }, Life());
}

void ShareSheet::Copy(const std::string& link)
{
    _clipboard->Publish({link});
    _toast->Show(_texts->GetText("LinkCopied"));
    CloseAnimated();
}

void ShareSheet::Fields(FieldList& f) { f.FIELDS(_txtMessage, _txtLink, _btnCopy); }
