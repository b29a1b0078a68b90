#pragma once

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

// How the home page's way to the merge board looks: its lock, and the marks of what waits there. MergeRoad opens it.
class MergeButton : public Component
{
public:
    void StartAnimatedMergePrize();  // a prize on its way from the level lights the badge only when it has landed
    void EndAnimatedMergePrize();
    void PlayHit();

    void Init(UserWallet& wallet, MergeGridData& mergeGridData, MergeClaims& claims, AreasCollection& areas,
        AreaLogic& areaLogic, Topic<MenuOpened>& menuOpened, Topic<DoneWalletUpdate>& walletUpdates,
        Topic<MergePrizeClaimed>& prizeClaimed, Topic<MiniGameStateChanged>& miniGameState,
        Topic<MergeEggUnlocked>& itemUnlocked, Topic<RewardFlight>& flights);
    void Started() override;
    void Fields(FieldList& f) override;

private:
    void OnRewardFlight(const RewardFlight& flight);
    void SetBadgeState();
    void SetMiniGameBadgeState();

    Ref<MergeItemPicture> _picture;
    Ref<Timeline> _hitAnim;
    Ref<SceneObject> _mergeBadge, _miniGameBadge, _magnetObj, _objMergeLock;
    bool _underAnim = false;

    UserWallet* _wallet = nullptr;
    MergeGridData* _mergeGridData = nullptr;
    MergeClaims* _claims = nullptr;
    AreasCollection* _areas = nullptr;
    AreaLogic* _areaLogic = nullptr;
};
