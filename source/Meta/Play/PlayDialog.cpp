#include "Meta/Play/PlayDialog.h"

#include "Common/Analytics/Reports/ProgressionDataManager.h"
#include "Common/Dialogs/Toast.h"
#include "Common/Look/Theme.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/Menu/PlayerLevels.h"
#include "Common/Menu/SettingKeys.h"
#include "Common/Shop/Coins/BoosterItem.h"
#include "Common/Shop/Coins/BoostersSettings.h"
#include "Common/Text/DynamicTexts.h"
#include "Common/Text/FillIn.h"
#include "Common/Text/Scrivo.h"
#include "Framework/Bank/BankIds.h"
#include "Framework/Bank/UserWallet.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Play/LevelStarter.h"
#include "Meta/Play/PlayPrizeBoard.h"

void PlayDialog::Created()
{
    AnimatedDialog::Created();
    OnPress(*_btnPlay, [this] { return Btn_Play_Click(); });
    OnPress(*_btnSkip, [this] { return Btn_Skip_Tutorial(); });
}

void PlayDialog::Started()
{
    const int level = (*_wallet)[BankId::Level];
    ShowLevel(level, SettleTutorial());
    ShowBoosterCaption(level);
}

// Who has won a level returns to the warm-ups only by asking for them in the settings.
bool PlayDialog::SettleTutorial()
{
    const bool isAskedFor = _preferences->GetInt(SettingKey::ShowTutorial) == 1;
    if (!_playerLevels->IsInTutorial())
    {
        if (isAskedFor) SkipTutorialDialog::ForgetReplay(*_preferences);
        return false;
    }
    if (isAskedFor || (*_wallet)[BankId::Level] <= 0) return true;
    _playerLevels->SkipTutorialLevels();
    return false;
}

void PlayDialog::ShowLevel(int level, bool isWarmUp)
{
    const bool isBonus = !isWarmUp && _levels->IsBonusLevel(level);
    const LevelDifficulty difficulty = isWarmUp || isBonus ? LevelDifficulty::Easy : _levels->GetDifficulty(level);

    _txtTitle->SetText(
        isWarmUp ? _playerLevels->NextTitle() : _playerLevels->TitleOf(level, _levels->TutorialLevelCount));
    for (const Ref<SceneObject>& object : _bonusObjects) object->SetActive(isBonus);
    _defaultPanel->SetActive(!isBonus && !(isWarmUp && level > 0));  // a warm-up that is played again pays no prize
    _boosterPanel->SetActive(!isBonus && !isWarmUp);
    _btnSkip->Owner().SetActive(isWarmUp);
    ShowDifficulty(difficulty);

    const int coins = _levels->GetDifficultyPrize(difficulty).Coin;
    if (isBonus) Owner().Get<Theme>().Select(_bonusColour);
    else if (isWarmUp || _playerLevels->IsChampion()) _prizeBoard->ShowCoins(coins);
    else _prizeBoard->ShowCoinsAndEggs(coins, level);
}

void PlayDialog::ShowDifficulty(LevelDifficulty difficulty)
{
    const bool isHard = difficulty != LevelDifficulty::Easy;
    _difficultyHeader->SetActive(isHard);
    _txtDiffFooter->Owner().SetActive(isHard);
    if (!isHard) return;

    const std::string name = _texts->GetText(NameOf(difficulty) + "Title");
    _txtDiffSubTitle->SetText(name + "!");
    _txtDiffFooter->SetText(FillIn(_texts->GetText("PlayDialogDiffFooter"), name));
    Owner().Get<Theme>().Select(difficulty == LevelDifficulty::Hard ? _hardColour : _superHardColour);
}

void PlayDialog::ShowBoosterCaption(int level)
{
    const int unlockLevel = _boostersSettings->Settings.Or("Disco", {}).UnlockLevel;
    if (level < unlockLevel) SetBoostersLocked(unlockLevel - level);
    else SetBoostersUnlocked();
}

void PlayDialog::SetBoostersLocked(int levelsLeft)
{
    _selectBoostersTextObj->SetActive(false);
    _txtRemainLevel->Owner().SetActive(true);
    _txtRemainLevel->SetText(_texts->GetText(levelsLeft == 1 ? "BoostersUnlockNext" : "BoostersUnlockIn", levelsLeft));
}

void PlayDialog::SetBoostersUnlocked()
{
    _selectBoostersTextObj->SetActive(true);
    _txtRemainLevel->Owner().SetActive(false);
}

std::vector<std::string> PlayDialog::SelectedBoosters() const
{
    std::vector<std::string> names;
    for (const BoosterItem* slot : _boosterPanel->AllInChildren<BoosterItem>())
        if (slot->Selected()) names.push_back(slot->BoosterName());
    return names;
}

Task<> PlayDialog::Btn_Play_Click()
{
    SetButtonsInteractable(false);
    if (!_playerLevels->MayPlay()) co_return co_await OfferHearts();

    const Task<> starting = _starter->Start(SelectedBoosters(), [dialog = Ref<PlayDialog>(*this)] {
        if (dialog) dialog->CloseAnimated();
    });
    co_await starting.Ended();
    if (Exists()) SetButtonsInteractable(true);  // only a start that failed early leaves the dialog open
    co_await starting;
}

Task<> PlayDialog::OfferHearts()
{
    _toast->Show(_texts->GetText("OutOfLives"));
    _progression->purchaseData.SetPath("MainMenu > Btn_Play > OutOfLives", BankId::Heart);
    return CloseThen(*this, [this] { return Task<>(_buyHeartFactory->Create()); });
}

Task<> PlayDialog::Btn_Skip_Tutorial()
{
    SetButtonsInteractable(false);
    return CloseThen(*this, [this] { return Task<>(_skipTutorialFactory->Create()); });
}

void PlayDialog::SetButtonsInteractable(bool interactable)
{
    _btnPlay->Interactable = _btnSkip->Interactable = interactable;
}

void PlayDialog::Fields(FieldList& f)
{
    f.FIELDS(_txtTitle, _txtDiffSubTitle, _txtDiffFooter, _difficultyHeader, _defaultPanel, _bonusObjects,
        _boosterPanel, _selectBoostersTextObj, _txtRemainLevel, _prizeBoard, _btnPlay, _btnSkip, _hardColour,
        _superHardColour, _bonusColour);
}
