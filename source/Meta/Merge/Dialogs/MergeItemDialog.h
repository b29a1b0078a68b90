#pragma once
#include <optional>

#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Menu/Doors.h"
#include "Common/Progress/AreasCollection.h"
#include "Framework/Bank/BankItem.h"
#include "Meta/Merge/MergeChain.h"

class AudioPlayer;
class LoadingPanel;
class MergeDialog;
class MergeItemPicture;
class Scrivo;
class UserWallet;
struct SwitchTabIndex;

// One item of a chain, large: to look at from the episode's collection, or newly merged, with its prize to claim.
class MergeItemDialog : public AnimatedUIAsync<MergeItemDialog>
{
public:
    using MergeFactory = SpawnableFactoryAsync<MergeDialog>;

    static bool IsOpen(Scope& scope);

    // closeAction runs when the player leaves for the merge board or for a level.
    void SetDialogData(const std::string& episodeId, const std::string& itemId, std::function<void()> closeAction);
    void SetClaimData(const std::string& episodeId, const std::string& itemId, const std::vector<BankItem>& prizes,
        std::function<void()> claimAction);

    void Created() override;
    void Fields(FieldList& f) override;

private:
    std::optional<ChainItem> ShowItem(const std::string& episodeId, const std::string& itemId);
    Task<> LeaveForHomePage();
    Task<> BtnMergeClicked();
    Task<> BtnPlayClicked();
    Task<> BtnClaimClicked();

    Ref<MergeItemPicture> _picture;
    Ref<Scrivo> _txtHeader, _txtName, _txtItemNo, _txtClaimDesc, _txtItemCount, _txtClaimPrize;
    Ref<SceneObject> _infoPanel, _unlockedPanel, _lockedPanel, _claimPanel, _singlePrizePanel, _boxPrizePanel;
    Ref<Button> _btnContinue, _btnMerge, _btnPlay, _btnClaim;
    AssetRef<AudioPlayer> _normalPanelSound, _unlockPanelSound;

    Service<DynamicTexts> _texts;
    Service<AreasCollection> _areas;
    Service<MergeGridData> _mergeGridData;
    Service<UserWallet> _wallet;
    Service<LoadingPanel> _loading;
    Service<PlayDoor> _playDoor;
    Service<MergeFactory> _mergeFactory;
    Service<Topic<SwitchTabIndex>> _switchTab;

    std::string _episodeId;
    std::function<void()> _closeAction;
};
