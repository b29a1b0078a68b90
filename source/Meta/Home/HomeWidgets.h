#pragma once
#include "Common/Dialogs/WebDialog.h"
#include "Meta/Home/RoadMap/RoadMapManager.h"

struct OutsideServiceSettings;

// The widgets that belong to no feature: the road map, and the operators' survey while they have one.
class HomeWidgets : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override { f.FIELDS(_btnRoadMap, _btnSurvey); }

private:
    Task<> OnRoadMapClicked();
    Task<> OnSurveyClicked();

    Ref<Button> _btnRoadMap, _btnSurvey;
    Service<OutsideServiceSettings> _settings;
    Service<RoadMapManager::Factory> _roadMap;
    Service<WebDialog::Factory> _webDialog;
};
