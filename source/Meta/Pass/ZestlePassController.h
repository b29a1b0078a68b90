#pragma once
#include "Common/Menu/Latest.h"
#include "Common/Menu/MenuMessages.h"
#include "Common/ShellMessages.h"
#include "Engine/Motion/Motion.h"
#include "Framework/Bank/BankItem.h"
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

    void Init(ZestlePassDialog::Factory& dialog, ZestlePassLogic& logic, SeasonSettlement& settlement,
        const ZestlePassDef& def, const InTeamTournamentDef& teamChestDef, const UserWallet& wallet,
        GameRewardAnimations& rewards, FlightTargets& targets, LoadingPanel& loading, MenuState& menuState,
        Topic<MenuOpened>& menuOpened, Topic<DoneZestlePassUpdate>& claimed, Topic<DoneWalletUpdate>& walletChanged,
        Topic<RewardFlight>& flights);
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

    ZestlePassDialog::Factory* _zestlePassDialog = nullptr;
    ZestlePassLogic* _logic = nullptr;
    SeasonSettlement* _settlement = nullptr;
    const ZestlePassDef* _def = nullptr;
    const InTeamTournamentDef* _teamChestDef = nullptr;
    const UserWallet* _wallet = nullptr;
    GameRewardAnimations* _rewards = nullptr;
    FlightTargets* _targets = nullptr;
    LoadingPanel* _loading = nullptr;
    MenuState* _menuState = nullptr;

    bool _hasTriedToResume = false;
    std::optional<int> _animatedKeys;  // during a flight
    Latest _counting;
    Motion _lastTween;
};
