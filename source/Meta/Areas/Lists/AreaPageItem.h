#pragma once

#include "Meta/Areas/Lists/AreaDialog.h"
#include "Meta/Areas/Lists/RoadCard.h"

class AreaLogic;

// The card of an area, with the levels that restore it.
class AreaPageItem : public RoadCard
{
public:
    void Init(std::string episodeId, AreasCollection& areas, AreaLogic& areaLogic, DynamicTexts& texts,
        AreaDialog::Factory& areaDialogs);
    void Fields(FieldList& f) override;

private:
    void SetItemDataInternal() override;
    Task<> BtnViewAreaClicked() override;

    Ref<Scrivo> _txtProgress;
    Ref<SceneObject> _imgDashLineObj;  // leads to the next card

    std::string _episodeId;
    AreasCollection* _areasCollection = nullptr;
    AreaLogic* _areaLogic = nullptr;
    DynamicTexts* _dynamicTexts = nullptr;
    AreaDialog::Factory* _areaDialogFactory = nullptr;
};
