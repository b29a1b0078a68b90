#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Level/LevelsData.h"
#include "Meta/Play/BuyHeartDialog.h"
#include "Meta/Play/SkipTutorialDialog.h"

class DynamicTexts;
class LevelStarter;
class PlayerLevels;
class PlayerPrefsPro;
class PlayPrizeBoard;
class ProgressionDataManager;
class Scrivo;
class Toast;
class UserWallet;
struct BoostersSettings;

// Between the menu and a level: what the next level is and pays, the boosters to take along, and the play button.
class PlayDialog : public AnimatedUIAsync<PlayDialog>
{
public:
    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    bool SettleTutorial();  // whether a warm-up is next
    void ShowLevel(int level, bool isWarmUp);
    void ShowDifficulty(LevelDifficulty difficulty);
    void ShowBoosterCaption(int level);
    void SetBoostersLocked(int levelsLeft);
    void SetBoostersUnlocked();
    std::vector<std::string> SelectedBoosters() const;

    Task<> Btn_Play_Click();
    Task<> OfferHearts();
    Task<> Btn_Skip_Tutorial();
    void SetButtonsInteractable(bool interactable);

    Ref<Scrivo> _txtTitle, _txtDiffSubTitle, _txtDiffFooter, _txtRemainLevel;
    Ref<SceneObject> _difficultyHeader, _defaultPanel, _boosterPanel, _selectBoostersTextObj;
    std::vector<Ref<SceneObject>> _bonusObjects;
    Ref<PlayPrizeBoard> _prizeBoard;
    Ref<Button> _btnPlay, _btnSkip;
    std::string _hardColour, _superHardColour, _bonusColour;  // of the theme

    Service<UserWallet> _wallet;
    Service<PlayerLevels> _playerLevels;
    Service<const LevelsData> _levels;
    Service<const BoostersSettings> _boostersSettings;
    Service<LevelStarter> _starter;
    Service<PlayerPrefsPro> _preferences;
    Service<DynamicTexts> _texts;
    Service<Toast> _toast;
    Service<ProgressionDataManager> _progression;
    Service<BuyHeartDialog::Factory> _buyHeartFactory;
    Service<SkipTutorialDialog::Factory> _skipTutorialFactory;
};
