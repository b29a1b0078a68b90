#pragma once

#include "Common/Menu/Doors.h"
#include "Engine/Interface/Button.h"
#include "MiniGames/Arcade/Dialogs/PlayMiniGameMenuDialog.h"

class AnalyticsManager;
class LevelsData;
class LoadingPanel;
class PlayerPrefsPro;
class UserWallet;
struct NeedWalletUpdate;

// Where a tap on the play button leads.
class PlayRoad : public Component
{
public:
    void Init(UserWallet& wallet, LevelsData& levelsData, PlayerPrefsPro& preferences, LoadingPanel& loading,
        AnalyticsManager& analytics, Topic<NeedWalletUpdate>& needWallet, PlayDoor& playDoor,
        PlayMiniGameMenuDialog::Factory& miniGameDialog);
    void Created() override;
    void Fields(FieldList& f) override { f("_btnPlay", _btnPlay)("_btnStage", _btnStage); }

private:
    Task<> OnPlayClicked();
    Task<> OnPlayMiniGameClicked();
    Task<> OpenPlayDialog();
    Task<> TellOfMissingLevels();

    Ref<Button> _btnPlay, _btnStage;

    UserWallet* _wallet = nullptr;
    LevelsData* _levelsData = nullptr;
    PlayerPrefsPro* _preferences = nullptr;
    LoadingPanel* _loading = nullptr;
    AnalyticsManager* _analytics = nullptr;
    Topic<NeedWalletUpdate>* _needWallet = nullptr;
    PlayDoor* _playDoor = nullptr;
    PlayMiniGameMenuDialog::Factory* _miniGameDialog = nullptr;
};
