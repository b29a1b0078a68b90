#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Menu/Doors.h"

class AccountRestart;
class IBankApi;
class LevelsData;
class PlayerPrefsPro;
class UserWallet;
struct CurrentLevel;
struct DevelopmentBuild;
struct SwitchTabIndex;

// Ways to start over: the warm-ups once more, or the whole game. Developers also get a test level.
class SettingsDialog : public AnimatedUIAsync<SettingsDialog>
{
public:
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void BtnTestLevelClicked();
    void BtnTutorialClicked();
    Task<> BtnResetClicked();

    Ref<Button> _btnTestLevel, _btnReset, _btnTutorial;
    Service<AccountRestart> _restart;
    Service<CurrentLevel> _currentLevel;
    Service<PlayDoor> _playDoor;
    Service<UserWallet> _userWallet;
    Service<LevelsData> _levelsData;
    Service<PlayerPrefsPro> _preferences;
    Service<IBankApi> _bankApi;
    Service<Topic<SwitchTabIndex>> _switchTab;
    Service<DevelopmentBuild> _devBuild;
};
