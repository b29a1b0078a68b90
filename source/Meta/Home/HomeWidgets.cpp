#include "Meta/Home/HomeWidgets.h"

#include "Common/Analytics/OutsideServiceSettings.h"
#include "Common/Menu/CanvasActivation.h"
#include "Common/Menu/DialogFlows.h"

void HomeWidgets::Created()
{
    OnPress(*_btnRoadMap, [this] { return OnRoadMapClicked(); });
    OnPress(*_btnSurvey, [this] { return OnSurveyClicked(); });
    _btnSurvey->Owner().SetActive(!_settings->Survey.empty());
}

Task<> HomeWidgets::OnRoadMapClicked()
{
    const Ref<RoadMapManager> map = co_await _roadMap->Create();
    Owner().Get<CanvasActivation>().HideFor(*map);  // the map fills the screen: the scenery need not be drawn under it
    co_await WaitUntilGone(*map);
}

Task<> HomeWidgets::OnSurveyClicked()
{
    if (Ref<WebDialog> page = co_await _webDialog->Create({_settings->Survey})) co_await WaitUntilGone(*page);
}
