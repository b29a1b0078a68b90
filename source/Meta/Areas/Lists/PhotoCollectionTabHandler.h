#pragma once
#include "Meta/Areas/Lists/EpisodeDialog.h"

class AreaLogic;
class RoadList;

// The tab of the episode dialog with a card for each area.
class PhotoCollectionTabHandler : public Component
{
public:
    void Started() override { SetAreaPage().Forget(); }
    void Fields(FieldList& f) override;

private:
    Task<> SetAreaPage();

    Ref<RoadList> _list;
    const EpisodeDialog::Params _opened = Given();
    Service<const AreaLogic> _areaLogic;
};
