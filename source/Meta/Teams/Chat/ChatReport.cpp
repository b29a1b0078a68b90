#include "Meta/Teams/Chat/ChatReport.h"

#include "Common/Controls/PopUp.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Text/DynamicTexts.h"
#include "Engine/Data/Fields.h"
#include "Engine/Interface/Button.h"
#include "Engine/Scene/SceneObject.h"

void ChatReport::Created()
{
    _btnOpenReport->AddListener([this] { OpenPopUp(*_reportPanel); }, Life());
    _btnClose->AddListener([this] { ClosePanel(); }, Life());
    _btnReport->AddListener([this] { ReportMessage(); }, Life());
}

void ChatReport::ReportMessage()
{
    _toast->Show(_texts->GetText("MessageReported"));
    ClosePanel();
}

void ChatReport::ClosePanel() { ClosePopUp(*_reportPanel); }

void ChatReport::OnDisabled()
{
    if (_reportPanel) _reportPanel->SetActive(false);
}

void ChatReport::Fields(FieldList& f) { f.FIELDS(_btnOpenReport, _btnClose, _btnReport, _reportPanel); }
