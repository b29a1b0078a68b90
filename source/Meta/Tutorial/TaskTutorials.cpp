#include "Meta/Tutorial/TaskTutorials.h"

#include "Common/Progress/AreaLogic.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Events/UserEventList.h"

#include <algorithm>

bool TaskTutorial::CheckTutorial() { return Level() == 1 && Amount(BankId::CurrentStar) >= 1 && !ExistDoneMission(); }

bool TaskTutorial::ExistDoneMission() const
{
    const UserEvent* tasks = _events->GetActive(AreaLogic::EventId);
    return tasks && (tasks->CurrentLevelIndex > 0 || std::ranges::any_of(tasks->Missions, &UserMission::IsDone));
}

// The lesson of the merge button takes this one's turn when the menu opens, and leads away from the home page.
void TaskButton_TLogic::Created()
{
    _mergeScreenClosed->Subscribe(Life(), [this](const MergeScreenClosed&) {
        if (!_isSeen) ExecuteLogic().Forget();
    });
}

Task<> TaskButton_TLogic::WaitBeforeShow()
{
    const TouchBlock block(_loading);  // a dialog opened meanwhile would cover the tab
    co_await Delay(0.7, Life());
}

void TaskDialog_TLogic::Created()
{
    _needTaskUpdate->Subscribe(Life(), [this](const NeedTaskUpdate&) { _isTaskUpdated = true; });
}

bool TaskDialog_TLogic::ExistDoneMission() const { return _areaLogic->Inited() && TaskTutorial::ExistDoneMission(); }

Task<> TaskDialog_TLogic::WaitBeforeShow() { co_await Delay(0.5, Life()); }

Task<> TaskDialog_TLogic::OverrideCloseTask()
{
    co_await WaitUntil([this] { return _isTaskUpdated; }, Life());
}
