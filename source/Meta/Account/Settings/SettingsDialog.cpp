#include "Meta/Account/Settings/SettingsDialog.h"
#include "Common/Level/CurrentLevel.h"
#include "Common/Menu/DialogFlows.h"
#include "Common/ShellMessages.h"
#include "Framework/Utility/PlayerPrefsPro.h"
#include "Meta/Account/AccountRestart.h"
#include "Meta/Account/Settings/ReplayTutorial.h"

void SettingsDialog::Created()
{
    AnimatedDialog::Created();
    _btnTestLevel->Owner().SetActive(_devBuild->Value);
    _btnTestLevel->AddListener([this] { BtnTestLevelClicked(); }, Life());
    _btnTutorial->AddListener([this] { BtnTutorialClicked(); }, Life());
    OnPress(*_btnReset, [this] { return BtnResetClicked(); });
}

void SettingsDialog::BtnTestLevelClicked()
{
    _currentLevel->TestMode = true;
    _switchTab->Publish({HomeTabIndex});
    _playDoor->Create().Forget();
    CloseAnimated();
}

void SettingsDialog::BtnTutorialClicked()
{
    ReplayTutorial(*_userWallet, *_levelsData, *_preferences, *_bankApi);
    _switchTab->Publish({HomeTabIndex});
    CloseAnimated();
}

// A reset that is carried out ends the menu, and this dialog with it.
Task<> SettingsDialog::BtnResetClicked() { co_await _restart->ResetProgress(); }

void SettingsDialog::Fields(FieldList& f) { f.FIELDS(_btnTestLevel, _btnReset, _btnTutorial); }
