#include "Meta/Areas/AreaManager.h"

#include "Common/Level/LevelsData.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Progress/AreaLogic.h"
#include "Engine/Base/Log.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Areas/SceneView.h"

constexpr const char* ChampionShownKey = "ChampionUnlocked";  // the level at which the sequence was shown
constexpr double ClearAtOnce = 100;                           // a speed

Task<> AreaManager::WaitForAreas()
{
    co_await WaitWhile([this] { return !_areaLogic->Inited(); }, Life());
}

Task<> AreaManager::LoadFirstArea()
{
    co_await WaitForAreas();
    LoadArea();
}

void AreaManager::LoadArea()
{
    _areaLogic->LoadArea();  // the wallet may have moved on to another episode since it was loaded
    if (Level() >= _levelsData->LevelCount()) return;  // champions have a scenery of their own

    const EventMissionDef* mission = _areaLogic->GetCurrentMission();
    if (!mission) return Log::Error("current mission is null");
    const Area* episode = _areaLogic->CurrentArea();
    if (!episode) return Log::Error("current area is null");
    const AreaBGData* pictures = episode->FindPictures(mission->Id);
    if (!pictures || !pictures->AreaPageBG.IsValid()) return Log::Error("spriteLoader is null");

    try
    {
        _areaBackground->Show(pictures->AreaPageBG);
    }
    catch (const std::exception& error)
    {
        Log::Error("areaSprite is null: {0}", error.what());
    }
}

void AreaManager::LoadNewArea()
{
    _areaLogic->SetNewAreaLoaded();
    LoadArea();
    _doneTaskUpdatePublisher->Publish();
}

// The page's controls come back also when the sequence fails. It is cancelled only when the menu ends.
Task<> AreaManager::WithPageCleared(double speed, Task<> (AreaManager::*sequence)())
{
    co_await _backgroundAnim->PlayBackwards(speed).Done(Life());
    const Task<> playing = (this->*sequence)();
    co_await playing.Ended();
    if (playing.Status() != TaskStatus::Cancelled) co_await _backgroundAnim->Play(1, false).Done(Life());
    co_await playing;
}

Task<> AreaManager::PlayAreaCompleted()
{
    co_await WaitForAreas();
    if (Level() >= _levelsData->LevelCount()) co_return;
    _areaLogic->LoadArea();
    if (_areaLogic->AreaCompleted()) co_await WithPageCleared(1, &AreaManager::PresentNewArea);
    else LoadArea();  // another device may have won the levels in between
}

Task<> AreaManager::PresentNewArea()
{
    co_await WaitWhile([this] { return _loading->IsActive(); }, Life());
    Ref<AreaCompletedDialog> dialog = co_await _areaCompletedDialogFactory->Create();
    const TouchPass pass(_loading);
    const Task<> playing = dialog->Play();
    co_await playing.Ended();
    if (playing.Status() != TaskStatus::Cancelled)
    {
        dialog->Dispose();
        LoadNewArea();
    }
    co_await playing;
}

Task<> AreaManager::PlayEpisodeCompleted()
{
    if (!_areaLogic->EpisodeCompleted()) co_return;
    Ref<EpisodeUnlockDialog> dialog = co_await _episodeUnlockDialog->Create();
    const TouchPass pass(_loading);
    co_await WaitWhile([&] { return bool(dialog); }, Life());
    _areaLogic->SetNetEpisodeLoaded();
}

Task<> AreaManager::PlayChampionUnlocked()
{
    if (!IsChampionEntryDue()) co_return;
    _champInnerPanel->SetActive(false);
    co_await WithPageCleared(ClearAtOnce, &AreaManager::EnterChampionStages);
    _preferences->SetInt(ChampionShownKey, Level());
    _preferences->Save();
}

Task<> AreaManager::EnterChampionStages()
{
    _enterChampPanel->SetActive(true);
    _enterChampAnim->Play();
    {
        const TouchPass pass(_loading);
        co_await _btnEnterChamp->NextClick(Life());
    }
    _enterChampPanel->SetActive(false);
    _champInnerPanel->SetActive(true);
    co_await _champController->Play().Done(Life());
}

bool AreaManager::IsChampionEntryDue() const
{
    return (*_userWallet)[BankId::Crown] <= 0 && Level() == _levelsData->LevelCount() &&
           _preferences->GetInt(ChampionShownKey) < Level();
}

int AreaManager::Level() const { return (*_userWallet)[BankId::Level]; }

void AreaManager::Fields(FieldList& f)
{
    f.FIELDS(_areaBackground, _backgroundAnim, _champInnerPanel, _enterChampPanel, _btnEnterChamp, _enterChampAnim,
        _champController);
}
