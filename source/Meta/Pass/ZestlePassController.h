#pragma once
#include "Common/Menu/Latest.h"
#include "Common/Menu/MenuMessages.h"
#include "Common/ShellMessages.h"
#include "Engine/Motion/Motion.h"
#include "Framework/Storage/StorageTopics.h"
#include "Meta/Pass/ZestlePassDialog.h"

class FeatureLock;
class FlightTargets;
class GameRewardAnimations;
class Image;
class InTeamTournamentDef;
class SeasonSettlement;
struct MenuState;

// The season pass on the home page: how full the current step is, how many prizes wait, and the time left.
class ZestlePassController : public Component
{
public:
    Task<bool> AutoOpenRewardDialog();  // settles a finished season; true when a chest was shown

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void SetItemUI();
    void SetCurrentProgress(int currentKey);
    Task<> ShowZestlePassDialog();
    Task<bool> ResumeActivation();

    // While won keys fly, the ring shows those that have arrived.
    void OnFlight(const RewardFlight& flight);
    void StartAnimatedKey(int count);
    Task<> EndAnimatedKey(CancelToken token);

    Ref<FeatureLock> _lock;
    Ref<SceneObject> _normalPanel, _badgePanel;
    Ref<Image> _imgProgress;
    Ref<Scrivo> _txtBadge;
    Ref<Countdown> _timer;
    Ref<Button> _btnZestlePass;

    Service<ZestlePassDialog::Factory> _zestlePassDialog;
    Service<ZestlePassLogic> _logic;
    Service<SeasonSettlement> _settlement;
    Service<const ZestlePassDef> _def;
    Service<const InTeamTournamentDef> _teamChestDef;
    Service<const UserWallet> _wallet;
    Service<GameRewardAnimations> _rewards;
    Service<FlightTargets> _targets;
    Service<MenuState> _menuState;
    Service<Topic<MenuOpened>> _menuOpened;
    Service<Topic<DoneZestlePassUpdate>> _claimed;
    Service<Topic<DoneWalletUpdate>> _walletChanged;
    Service<Topic<RewardFlight>> _flights;

    bool _hasTriedToResume = false;
    std::optional<int> _animatedKeys;  // during a flight
    Latest _counting;
    Motion _lastTween;
};
