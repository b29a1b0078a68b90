#include "Meta/Areas/Lists/RoadCard.h"

#include "Common/Menu/DialogFlows.h"
#include "Common/Text/Scrivo.h"
#include "Meta/Areas/SceneView.h"

void RoadCard::Created()
{
    OnPress(*_btnViewArea, [this] { return BtnViewAreaClicked(); });
    _txtAreaName->OnLanguageChanged.Subscribe(Life(), [this](const LanguageChanged&) { SetItemDataInternal(); });
}

void RoadCard::SetItemData(std::string areaId, int no, int currentNo)
{
    _areaId = std::move(areaId);
    _no = no;
    _state = RoadStateOf(no, currentNo);
    _finishedObj->SetActive(_state == RoadState::Finished);
    _currentObj->SetActive(_state == RoadState::Current);
    _lockedObj->SetActive(_state == RoadState::Locked);
    SetItemDataInternal();
}

void RoadCard::ShowScene(const AddressableLoader& open, const AddressableLoader& locked)
{
    _imgBackground->Show(_state == RoadState::Locked ? locked : open);
}

void RoadCard::Fields(FieldList& f)
{
    f.FIELDS(_txtAreaName, _txtAreaNo, _imgBackground, _btnViewArea, _finishedObj, _currentObj, _lockedObj);
}
