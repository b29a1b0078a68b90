#pragma once
#include "Common/Menu/MenuMessages.h"
#include "Engine/Scene/Scene.h"

class AreaLogic;
class RoadList;

// The menu's page with a card for each episode.
class EpisodePage : public Component
{
public:
    void Created() override;
    void OnEnabled() override { SetAreaPage().Forget(); }  // a level may have been won since
    void Fields(FieldList& f) override;

private:
    Task<> SetAreaPage();

    Ref<RoadList> _list;
    Service<const AreaLogic> _areaLogic;
    Service<Topic<DoneTaskUpdate>> _taskUpdates;
};
