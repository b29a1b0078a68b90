#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Framework/Events/UserEventList.h"
#include "Framework/Storage/StorageTopics.h"
#include "Meta/Daily/DailyRewardState.h"

class Countdown;
class DailyButton;
class DynamicTexts;
class EventDefList;
class FlightTargets;
class GameRewardAnimations;
class IBankApi;
class LoadingPanel;
class LoginEvents;
class MonthlyRewardPanel;
class NetworkCaller;
class Scrivo;
class Toast;

// The days of the week's rewards, the month's track above them, and the button that claims today's.
class DailyRewardDialog : public AnimatedUIAsync<DailyRewardDialog>
{
public:
    void SetUI(DailyRewardState state, int64_t timeTs);  // the time from which the next claim is allowed

    void Created() override;
    void Fields(FieldList& f) override;

private:
    bool ReadEvents();
    void DrawWeek(DailyRewardState state, int64_t timeTs, bool itemClaimed);
    void DrawMonth(DailyRewardState state, bool itemClaimed);
    Task<> Timer(int64_t timeTs);
    Task<> DelayedActivateButton();

    Task<> BtnClaimClicked();
    Task<bool> IsDueByServer();
    Task<> Claim();
    Task<> ShowRewards(int day, std::optional<int> monthDay);
    Task<> Hide();
    Task<> FlyRewards(std::vector<BankItem> rewards);
    void TellNotReady();

    std::vector<Ref<DailyButton>> _daysUi;
    Ref<Button> _claimButton;
    Ref<Scrivo> _txtHeader;
    Ref<SceneObject> _timerPanel;
    Ref<Countdown> _txtTimer;
    Ref<MonthlyRewardPanel> _monthlyRewardPanel;

    Service<LoginEvents> _events;
    Service<const EventDefList> _eventDefs;
    Service<NetworkCaller> _caller;
    Service<GameRewardAnimations> _rewardAnimations;
    Service<FlightTargets> _targets;
    Service<LoadingPanel> _loading;
    Service<DynamicTexts> _texts;
    Service<Toast> _toast;
    Service<Topic<DoneEventsUpdate>> _eventUpdates;
    Service<IBankApi> _bank;

    // Copies: the claim of a last day removes its event from the list, and the widget joins the next round at once.
    UserEvent _dailyEvent, _monthlyEvent;
};
