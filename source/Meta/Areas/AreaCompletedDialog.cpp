#include "Meta/Areas/AreaCompletedDialog.h"

#include "Common/Progress/AreaLogic.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Tasks/Waits.h"
#include "Meta/Areas/AreaView.h"
#include "Meta/Areas/EpisodeRoad.h"
#include "Meta/Areas/SceneView.h"

void AreaCompletedDialog::Started()
{
    const int index = _areaLogic->GetCurrentEpisodeIndex();
    const EventLevelDef& level = _areaLogic->TasksEventDef()->Levels.at(size_t(index));
    const EventMissionDef& area = level.Missions.at(size_t(_areaLogic->GetCurrentMissionIndex(level.Id)));
    _txtAreaName->SetText(_dynamicTexts->GetText(AreaNameKey(area.Id)));
    _txtAreaNo->SetText(_dynamicTexts->GetText("EpisodeNo", index + 1));

    const Area* episode = _areasCollection->Item(level.Id);
    const AreaBGData* pictures = episode ? episode->FindPictures(area.Id) : nullptr;
    if (!pictures) return;
    _imgAreaBG->Show(pictures->AreaPageBG);
    _imageAreaBigBG->Show(pictures->AreaPageBG);
    _newArea = _imageAreaBigBG->Owner().FindInChildren<AreaView>();
    if (_newArea) ShowLandmarks().Forget();
}

Task<> AreaCompletedDialog::Play()
{
    _startAnim->Play();
    co_await Delay(_startTime, Life());
    _startAnim->Pause();

    _idleAnim->Play();
    co_await _btnSkip->NextClick(Life());
    _idleAnim->Pause();
    if (_newArea) _newArea->ActivateAllPlate();

    co_await _closeAnim->Play().Done(Life());
}

Task<> AreaCompletedDialog::ShowLandmarks()
{
    constexpr double ScenerySeconds = 0.5;  // it fades in first
    _newArea->DeactivateAll();
    co_await Delay(ScenerySeconds, Life());
    co_await _newArea->PlayAll();
}

void AreaCompletedDialog::Dispose()
{
    _leaveAnim->Play();
    Owner().Destroy(_leaveAnim->Length());
}

void AreaCompletedDialog::Fields(FieldList& f)
{
    f.FIELDS(_startTime, _startAnim, _idleAnim, _closeAnim, _leaveAnim, _btnSkip, _imgAreaBG, _imageAreaBigBG,
        _txtAreaName, _txtAreaNo);
}
