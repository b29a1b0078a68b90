#include "Meta/Areas/Lists/AreaPageItem.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Progress/AreaLogic.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Base/Log.h"

void AreaPageItem::SetItemDataInternal()
{
    const int episode = _areasCollection->GetIndexOf(_opened.EpisodeId);
    if (episode < 0) return;

    Log::Info("AreaName: {0}", AreaNameKey(_areaId));
    _txtAreaName->SetText(_dynamicTexts->GetText(AreaNameKey(_areaId)));
    _txtAreaNo->SetText(std::to_string(_no + 1));

    const EventDef& road = *_areaLogic->TasksEventDef();
    const LevelRange levels = LevelsOfArea(road, episode, _no);
    _txtProgress->SetText(FillIn(
        _dynamicTexts->GetText("AreaLevels"), std::to_string(levels.First) + " - " + std::to_string(levels.Last)));
    _imgDashLineObj->SetActive(_no + 1 < std::ssize(road.Levels[size_t(episode)].Missions));

    if (const AreaBGData* pictures = _areasCollection->Item(episode)->FindPictures(_areaId))
        ShowScene(pictures->AreaPageBG, pictures->AreaPageLockBG);
}

Task<> AreaPageItem::BtnViewAreaClicked()
{
    Ref<AreaDialog> dialog = co_await _areaDialogFactory->Create();
    dialog->LoadArea(_opened.EpisodeId, _areaId);
    co_await WaitUntilGone(*dialog);
}

void AreaPageItem::Fields(FieldList& f)
{
    RoadCard::Fields(f);
    f.FIELDS(_txtProgress, _imgDashLineObj);
}
