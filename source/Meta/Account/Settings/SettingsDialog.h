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
    void Init(AccountRestart& restart, CurrentLevel& currentLevel, PlayDoor& playDoor, UserWallet& userWallet,
        LevelsData& levelsData, PlayerPrefsPro& preferences, IBankApi& bankApi, Topic<SwitchTabIndex>& switchTab,
        DevelopmentBuild& devBuild);
    void Created() override;
    void Fields(FieldList& f) override;

private:
    void BtnTestLevelClicked();
    void BtnTutorialClicked();
    Task<> BtnResetClicked();

    Ref<Button> _btnTestLevel, _btnReset, _btnTutorial;
    AccountRestart* _restart = nullptr;
    CurrentLevel* _currentLevel = nullptr;
    PlayDoor* _playDoor = nullptr;
    UserWallet* _userWallet = nullptr;
    LevelsData* _levelsData = nullptr;
    PlayerPrefsPro* _preferences = nullptr;
    IBankApi* _bankApi = nullptr;
    Topic<SwitchTabIndex>* _switchTab = nullptr;
    bool _devBuild = false;
};
