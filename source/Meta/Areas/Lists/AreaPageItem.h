#pragma once
#include "Meta/Areas/Lists/AreaDialog.h"
#include "Meta/Areas/Lists/EpisodeDialog.h"
#include "Meta/Areas/Lists/RoadCard.h"

class AreaLogic;

// The card of an area, with the levels that restore it.
class AreaPageItem : public RoadCard
{
public:
    void Fields(FieldList& f) override;

private:
    void SetItemDataInternal() override;
    Task<> BtnViewAreaClicked() override;

    Ref<Scrivo> _txtProgress;
    Ref<SceneObject> _imgDashLineObj;  // leads to the next card

    const EpisodeDialog::Params _opened = Given();
    Service<AreasCollection> _areasCollection;
    Service<const AreaLogic> _areaLogic;
    Service<DynamicTexts> _dynamicTexts;
    Service<AreaDialog::Factory> _areaDialogFactory;
};
