#pragma once

#include "Engine/Scene/Scene.h"

class AreaLogic;
class RoadList;

// The tab of the episode dialog with a card for each area.
class PhotoCollectionTabHandler : public Component
{
public:
    void Init(std::string episodeId, AreaLogic& areaLogic);
    void Started() override { SetAreaPage().Forget(); }
    void Fields(FieldList& f) override;

private:
    Task<> SetAreaPage();

    Ref<RoadList> _list;
    std::string _episodeId;
    AreaLogic* _areaLogic = nullptr;
};
