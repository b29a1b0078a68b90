#include "Meta/Madness/MadnessInfoDialog.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/ProgressBar.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Events/EventManager.h"
#include "Meta/Madness/MadnessMissionView.h"

void MadnessInfoDialog::Created()
{
    AnimatedDialog::Created();
    const EventDef* def = _events->GetEventDef(_params.EventId);
    const UserEvent* joined = _events->GetUserEvent(_params.EventId);
    if (!def || !joined || joined->Missions.empty()) return CloseAnimated();

    _txtDialogTitle->SetText(_texts->GetText(_params.EventId + "Title"));
    _txtDesc->SetText(Description(joined->Missions.front().RequiredCount));
    CloseAfter(*this, _view->ShowRunning(*def, *joined)).Forget();
    OnPress(*_btnPlay, [this] { return CloseThen(*this, [this] { return Task<>(_playDialog->Create()); }); });
    OnPress(*_btnMadnessDialog,
        [this] { return CloseThen(*this, [this] { return Task<>(_madnessDialog->Create({_params.EventId})); }); });
}

void MadnessInfoDialog::Fields(FieldList& f)
{
    f.FIELDS(_txtDialogTitle, _txtDesc, _view, _btnPlay, _btnMadnessDialog);
}

std::string MadnessInfoDialog::Description(int requiredCount) const
{
    return FillIn(
        _texts->GetText("MadnessInfoDesc", requiredCount), _texts->GetText(_params.EventId + "_ItemName"), "$");
}
