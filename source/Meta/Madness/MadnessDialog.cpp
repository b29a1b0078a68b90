#include "Meta/Madness/MadnessDialog.h"
#include "Common/Controls/BaseBoard.h"
#include "Common/Controls/RowSnap.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/Widgets/ProgressBar.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Events/EventManager.h"
#include "Meta/Madness/MadnessInfoDialog.h"
#include "Meta/Madness/MadnessItem.h"
#include "Meta/Madness/MadnessMissionView.h"

void MadnessDialog::Created()
{
    AnimatedDialog::Created();
    const EventDef* def = _events->GetEventDef(_params.EventId);
    if (!def) return CloseAnimated();

    const UserEvent* joined = _events->GetUserEvent(_params.EventId);
    _txtDialogTitle->SetText(_texts->GetText(_params.EventId + "Title"));
    if (joined) CloseAfter(*this, _view->ShowRunning(*def, *joined)).Forget();
    else _view->ShowFinished(*def);
    _btnInfo->Owner().SetActive(joined != nullptr);
    OnPress(*_btnInfo, [this] { return BtnInfoClicked(); });
    ShowLevels(joined ? joined->CurrentLevelIndex : def->LevelCount());
}

void MadnessDialog::Fields(FieldList& f) { f.FIELDS(_txtDialogTitle, _view, _rows, _vss, _btnInfo); }

void MadnessDialog::ShowLevels(int currentIndex)
{
    const EventDef& def = *_events->GetEventDef(_params.EventId);
    std::vector<int> levels;
    for (int i = 0; i < def.LevelCount(); ++i)
        if (!def.GetLevel(i)->Missions.empty()) levels.push_back(i);

    _rows->Show<MadnessItem>(levels, [&](MadnessItem& row, int i) {
        row.SetItemData(i, currentIndex, def.GetLevel(i)->Missions.front(), i == levels.back());
    });
    const auto reached = std::ranges::upper_bound(levels, currentIndex) - levels.begin();
    _vss->SetTargetImmidiate(std::max(0, int(reached) - 1));
}

Task<> MadnessDialog::BtnInfoClicked()
{
    auto& info = Owner().In().Get<MadnessInfoDialog::Factory>();
    return CloseThen(*this, [&info, eventId = _params.EventId] { return Task<>(info.Create({eventId})); });
}
