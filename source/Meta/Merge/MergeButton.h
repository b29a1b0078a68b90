#pragma once
#include "Engine/Scene/ActionList.h"
#include "Engine/Scene/Component.h"
#include "Engine/Services/Topic.h"

class AreaLogic;
class AreasCollection;
class MergeClaims;
class MergeGridData;
class MergeItemPicture;
class Timeline;
class UserWallet;
struct DoneWalletUpdate;
struct MenuOpened;
struct MergeEggUnlocked;
struct MergePrizeClaimed;
struct MiniGameStateChanged;
struct RewardFlight;

// How the home page's way to the merge board looks: its lock, and the marks of what waits there. MergeButtonTap opens
// it.
class MergeButton : public Component
{
public:
    void StartAnimatedMergePrize();  // a prize on its way from the level lights the badge only when it has landed
    void EndAnimatedMergePrize();
    void PlayIdle();
    void PlayHit();

    void Created() override;
    void Started() override;
    void Fields(FieldList& f) override;
    void Actions(ActionList& a) override { a("PlayIdle", &MergeButton::PlayIdle); }

private:
    void OnRewardFlight(const RewardFlight& flight);
    void SetBadgeState();
    void SetMiniGameBadgeState();

    Ref<MergeItemPicture> _picture;
    Ref<Timeline> _idleAnim, _hitAnim;
    Ref<SceneObject> _mergeBadge, _miniGameBadge, _magnetObj, _objMergeLock;

    Service<UserWallet> _wallet;
    Service<MergeGridData> _mergeGridData;
    Service<MergeClaims> _claims;
    Service<AreasCollection> _areas;
    Service<const AreaLogic> _areaLogic;
    Service<Topic<MenuOpened>> _menuOpened;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;
    Service<Topic<MergePrizeClaimed>> _prizeClaimed;
    Service<Topic<MiniGameStateChanged>> _miniGameState;
    Service<Topic<MergeEggUnlocked>> _itemUnlocked;
    Service<Topic<RewardFlight>> _flights;

    bool _underAnim = false;
};
