#pragma once
#include "Common/ShellMessages.h"
#include "Engine/Services/AppEvents.h"
#include "Meta/Daily/DailyRewardDialog.h"

class Countdown;
class FeatureLock;
class NetworkCaller;
class Response;
class UserWallet;

// The home page's widget of the login rewards: locked, ready, just claimed, or counting down.
class DailyRewardManager : public Component
{
public:
    static constexpr int UnlockLevel = 9;  // levels won

    bool IsAvailable = false;  // at the last check the player had the level and both events

    Task<> WaitWhileJoining();  // an online build joins each round with the server

    // Once in a run of the game, when a reward was due from its start. True when the dialog has come and gone.
    Task<bool> AutoOpenDialog();

    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;

private:
    Task<> CheckEvent();
    void SetObject();
    void ShowPanel(DailyRewardState state);
    void DisableAllPanels();
    Task<> TimerShow(int64_t endTime);
    Task<> OpenDailyRewardDialog();
    Task<Response> FinishJoining();
    Task<Ref<DailyRewardDialog>> BtnClicked();

    Ref<FeatureLock> _lock;
    Ref<Button> _btnOpenDialog;
    Ref<SceneObject> _readyPanel, _claimedPanel, _timerPanel;
    Ref<Countdown> _txtTimer;

    Service<LoginEvents> _events;
    Service<UserWallet> _wallet;
    Service<DailyRewardDialog::Factory> _dailyFactory;
    Service<NetworkCaller> _caller;
    Service<LoadingPanel> _loading;
    Service<Topic<DoneEventsUpdate>> _eventUpdates;
    Service<Topic<MenuOpened>> _menuOpened;
    Service<Topic<AppResumed>> _resumed;

    DailyRewardState _currentState = DailyRewardState::Timer;
    int64_t _timeTS = 0;  // from when the next claim is allowed
};
