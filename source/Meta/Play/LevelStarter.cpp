#include "Meta/Play/LevelStarter.h"

#include "Common/Analytics/AnalyticsManager.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Menu/PlayerLevels.h"
#include "Common/Network/Spend.h"
#include "Common/Progress/AreaLogic.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Scenes/VelmoraScenes.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Events/EventDef.h"
#include "Framework/Storage/SeagullGiftData.h"
#include "Framework/Storage/WinStreakData.h"
#include "Framework/Sync/IStorageApi.h"

#include <algorithm>

Task<> LevelStarter::Start(std::vector<std::string> boosters, std::function<void()> whenCovered)
{
    DescribeLevel();
    if (_level->Level == 1) _analytics->SendPlayLevel2_Finish();
    const LoadingPanel::Handle overlay = co_await _loading->Activate(_level->TutorialLevel, LoadingType::ToLevel);

    // A warm-up costs a heart and nothing else, and counts for no streak.
    const bool isWarmUp = _playerLevels->IsInTutorial();
    if (isWarmUp) boosters.clear();
    SetBackground();
    SetSelectedBoosters(boosters);
    if (!isWarmUp)
    {
        SetSeagullGifts();
        SetWinStreak();
    }
    ConsumeBoostersAndHeart(boosters);
    whenCovered();

    const Task<DoneLoadGame> boardStands = _doneLoadGame->Next(Life());
    co_await _scenes->LoadGame();
    co_await boardStands;
}

void LevelStarter::DescribeLevel()
{
    _level->Level = (*_wallet)[BankId::Level];
    _level->TutorialLevel = (*_wallet)[BankId::TutorialLevel];
    _level->ButlerIndex = 0;
    if (const Area* episode = _areas->Item(_areaLogic->GetCurrentEpisodeIndex()))
        _level->MergeItemKey = episode->MergeItemKey;
}

void LevelStarter::SetBackground()
{
    const Area* episode = _areaLogic->CurrentArea();
    const EventMissionDef* area = episode ? _areaLogic->GetCurrentMission() : nullptr;
    if (!area) return;
    if (const AreaBGData* pictures = episode->FindPictures(area->Id)) _level->Background = pictures->AreaBG.Path();
}

void LevelStarter::SetSelectedBoosters(const std::vector<std::string>& boosters)
{
    _level->Boosters.clear();
    _level->SeabirdBoosters.clear();
    for (const std::string& booster : boosters)
        if (std::ranges::count(_level->Boosters, booster) == 0) _level->Boosters.push_back(booster);
}

// The gift's step is held back while the level is played: a win restores it, anything else loses it.
void LevelStarter::SetSeagullGifts()
{
    _giftData->SetLevelIndex(_playerLevels->CountWon());
    if (const int step = _giftData->Index(); step > 0)
    {
        _giftData->ResetIndex(true);
        const EventDef* gifts = _eventDefs->Get("SeagullGift");
        const EventLevelDef* gift = gifts ? gifts->GetLevel(step - 1) : nullptr;
        if (!gift) return;
        _level->ButlerIndex = step;
        for (const BankItem& booster : gift->Rewards) _level->SeabirdBoosters.push_back(booster.Id);
    }
    _storage->Set(*_giftData, true).Forget();
}

void LevelStarter::SetWinStreak()
{
    _winStreak->ResetIndex(true);
    _storage->Set(*_winStreak, true).Forget();
}

// The level starts whatever the answer. What is unlimited is sent too: the wallet decides.
void LevelStarter::ConsumeBoostersAndHeart(const std::vector<std::string>& boosters)
{
    BankItemsDTO price;
    for (const std::string& booster : boosters) price.WithItem(booster, 1);
    price.WithItem(BankId::Heart, 1).WithReason("play_start").WithMeta("level", _level->Level);
    _level->TookHeart = !_playerLevels->HasUnlimitedHearts();
    Spend(*_caller, *_bank, std::move(price), ConnectionType::NonForceRetry).Forget();
}
