#include "Meta/Home/HomePage.h"

#include "Common/Level/CurrentLevel.h"
#include "Common/Level/LevelResults.h"
#include "Common/Level/LevelsData.h"
#include "Common/Menu/PlayerLevels.h"
#include "Common/Menu/SettingKeys.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/Scrivo.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Tasks/Waits.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Storage/StorageTopics.h"
#include "Framework/Time/IOnlineTime.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "MiniGames/Arcade/MiniGamesCollection.h"

static Scrivo& LineOf(Button& button, std::string_view path) { return button.Owner().Child(path)->Get<Scrivo>(); }

void HomePage::Created()
{
    _walletUpdates->Subscribe(Life(), [this](const DoneWalletUpdate&) { UpdatePlayButton(); });
    _userUpdates->Subscribe(Life(), [this](const DoneUserUpdate&) { UpdatePlayButton(); });
    for (Button* button : {&*_btnPlay, &*_btnStage})
        LineOf(*button, "Face/Label").OnLanguageChanged.Subscribe(Life(), [this](const LanguageChanged&) {
            UpdatePlayButton();
        });
}

void HomePage::OnEnabled()
{
    _underAnim = _levelResults->HasResult && _levelResults->Win;
    UpdatePlayButton();
}

void HomePage::Started()
{
    _needUser->Publish();
    _needWallet->Publish();
}

void HomePage::SetAnimEnd()
{
    _underAnim = false;
    UpdatePlayButton();
}

void HomePage::UpdatePlayButton()
{
    if (!IsActive()) return;
    SkipOutgrownTutorial();

    const int shownLevel = _underAnim ? _played->Level : (*_wallet)[BankId::Level];
    const bool isWarmUp = _underAnim ? _played->LevelType == LevelType::Tutorial : _levels->IsInTutorial();
    const MiniGameRef miniGame = _miniGames->CheckLevel(shownLevel);
    _offersMiniGame = bool(miniGame);
    if (miniGame)
    {
        _doubleRewards.Cancel();
        _x2AnimObj->SetActive(false);
        return ShowButton(*_btnStage, _texts->GetText(miniGame->ButtonText, "-"), {});
    }
    const std::string caption = _underAnim ? _levels->WonTitle() : _levels->NextTitle();
    const std::string difficulty = isWarmUp ? "" : DifficultyTitle(shownLevel);
    ShowButton(_levels->IsChampion() ? *_btnStage : *_btnPlay, caption, difficulty);
    ShowDoubleRewards(_doubleRewards.Begin()).Forget();
}

// Whoever has won a real level needs no warm-ups, unless they have asked for them again in the settings, perhaps on
// another device.
void HomePage::SkipOutgrownTutorial()
{
    bool isOutgrown = _levels->IsInTutorial() && (*_wallet)[BankId::Level] >= 1 &&
                      _preferences->GetInt(SettingKey::ShowTutorial, 0) == 0;
    if (isOutgrown && (*_wallet)[PlayerLevels::TutorialReplays] > 0)
    {
        _preferences->SetInt(SettingKey::ShowTutorial, 1);
        isOutgrown = false;
    }
    if (!std::exchange(_hasSkippedTutorial, isOutgrown) && isOutgrown) _levels->SkipTutorialLevels();
}

void HomePage::ShowButton(Button& shown, const std::string& caption, const std::string& subtitle)
{
    for (Button* button : {&*_btnPlay, &*_btnStage}) button->Owner().SetActive(button == &shown);
    LineOf(shown, "Face/Label").SetText(caption);
    Scrivo& note = LineOf(shown, "Face/Note");
    note.Owner().SetActive(!subtitle.empty());
    note.SetText(subtitle);
}

std::string HomePage::DifficultyTitle(int level) const
{
    const LevelDifficulty difficulty = _levelsData->GetDifficulty(level);
    return difficulty == LevelDifficulty::Easy ? "" : _texts->GetText(NameOf(difficulty) + "Title");
}

Task<> HomePage::ShowDoubleRewards(CancelToken newest)
{
    int64_t end = 0;
    const bool isRunning = _wallet->IsCurrencyInfinite(BankId::InfiniteX2, _onlineTime->UtcNowOffset(), &end);
    _x2AnimObj->SetActive(isRunning);
    if (!isRunning) co_return;
    co_await WaitUntil([this, end] { return _onlineTime->UtcNowOffset() >= end; }, newest);
    _x2AnimObj->SetActive(false);
}

void HomePage::Fields(FieldList& f) { f.FIELDS(_btnPlay, _btnStage, _x2AnimObj); }
