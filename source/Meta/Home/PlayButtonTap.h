#pragma once
#include "Common/Menu/Doors.h"
#include "Engine/Interface/Button.h"
#include "Meta/Account/Update/WaitForUpdateDialog.h"
#include "MiniGames/Arcade/Dialogs/PlayMiniGameMenuDialog.h"

class AnalyticsManager;
class LevelsData;
class PlayerPrefsPro;
class UserWallet;
struct NeedWalletUpdate;

// Where a tap on the play button leads.
class PlayButtonTap : public Component
{
public:
    void Created() override;
    void Fields(FieldList& f) override { f.FIELDS(_btnPlay, _btnStage); }

private:
    Task<> OnPlayClicked();
    Task<> OpenPlayDialog();
    Task<> TellOfMissingLevels();

    Ref<Button> _btnPlay, _btnStage;

    Service<UserWallet> _wallet;
    Service<LevelsData> _levelsData;
    Service<PlayerPrefsPro> _preferences;
    Service<AnalyticsManager> _analytics;
    Service<Topic<NeedWalletUpdate>> _needWallet;
    Service<PlayDoor> _playDoor;
    Service<PlayMiniGameMenuDialog::Factory> _miniGameDialog;
    Service<WaitForUpdateDialog::Factory> _waitForUpdateDialog;
};
