#include "Meta/Tutorial/DeviceTutorials.h"

#include "Common/Level/LevelsData.h"
#include "Common/Progress/MadnessLogic.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Engine/Scene/SceneTree.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Storage/SeagullGiftData.h"
#include "Framework/Tournament/TournamentDefs.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Daily/DailyRewardManager.h"

bool DeviceTutorial::HasMark(const char* mark) const { return _preferences->HasKey(mark); }

void DeviceTutorial::MarkAsSeen()
{
    if (HasMark(_mark)) return;
    _preferences->SetInt(_mark, 1);
    _preferences->Save();
}

bool PlayButton_TLogic::IsDue() const { return Level() == 0 && Amount(BankId::TutorialLevel) == 1; }
bool PlayButton2_TLogic::IsDue() const { return Level() == 0 && Amount(BankId::TutorialLevel) == 1; }

Task<> PlayButton2_TLogic::WaitBeforeShow()
{
    co_await WaitUntil([this] { return HasMark(PlayButton_TLogic::Mark); }, Life());
}

bool Chest_TLogic::IsDue() const { return Level() == 1 && Amount(BankId::CurrentStar) >= 1; }

Task<> Chest_TLogic::WaitBeforeShow()
{
    const TouchBlock block(_loading);
    co_await Delay(0.7, Life());
}

bool DailyRewardTLogic::IsDue() const
{
    if (Level() != DailyRewardManager::UnlockLevel) return false;
    const auto* widget = Owner().In().Get<SceneTree>().First<DailyRewardManager>();
    return widget && widget->IsAvailable;
}

// The tournament's unlock level is the number that the player reads, not the count of levels won.
bool Tournament_TLogic::IsDue() const { return Level() == _tournamentDef->UnlockLevel() - 1; }

bool Madness_TLogic::IsDue() const { return Level() == MadnessLogic::UnlockLevel; }
bool SeabirdGift_TLogic::IsDue() const { return Level() == SeagullGiftData::UnlockLevel; }
bool Champion_TLogic::IsDue() const { return Level() == _levelsData->LevelCount(); }
