#include "Meta/Areas/Lists/EpisodePage.h"

#include "Common/Progress/AreaLogic.h"
#include "Engine/Tasks/Waits.h"
#include "Meta/Areas/Lists/RoadList.h"

void EpisodePage::Created()
{
    _taskUpdates->Subscribe(Life(), [this](const DoneTaskUpdate&) { SetAreaPage().Forget(); });
}

Task<> EpisodePage::SetAreaPage()
{
    co_await WaitUntil([this] { return _areaLogic->Inited(); }, Life());

    // The last episode of the road stands for those to come; the list ends with a fixed card for it.
    const auto& episodes = _areaLogic->TasksEventDef()->Levels;
    std::vector<std::string> ids;
    for (size_t no = 0; no + 1 < episodes.size(); ++no) ids.push_back(episodes[no].Id);
    _list->Show(ids, _areaLogic->GetCurrentEpisodeIndex());
}

void EpisodePage::Fields(FieldList& f) { f.FIELDS(_list); }
