#include "Meta/Areas/Lists/PhotoCollectionTabHandler.h"

#include "Common/Progress/AreaLogic.h"
#include "Engine/Tasks/Waits.h"
#include "Meta/Areas/Lists/RoadList.h"

#include <algorithm>

Task<> PhotoCollectionTabHandler::SetAreaPage()
{
    co_await WaitWhile([this] { return !_areaLogic->Inited(); }, Life());

    const auto& episodes = _areaLogic->TasksEventDef()->Levels;
    const auto episode = std::ranges::find(episodes, _opened.EpisodeId, &EventLevelDef::Id);
    if (episode == episodes.end()) co_return;

    std::vector<std::string> ids;
    for (const EventMissionDef& area : episode->Missions) ids.push_back(area.Id);
    _list->Show(ids, _areaLogic->GetCurrentMissionIndex(_opened.EpisodeId));
}

void PhotoCollectionTabHandler::Fields(FieldList& f) { f.FIELDS(_list); }
