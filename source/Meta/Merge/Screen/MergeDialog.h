#pragma once
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Menu/Latest.h"
#include "Meta/Merge/Dialogs/MergeInfoDialog.h"
#include "Meta/Merge/Dialogs/MergeTutorialDialog.h"

class AreasCollection;
class EggStrip;
class IBankApi;
class MergeContext;
class MergeEggPanel;
class MergeGridData;
class MergeParent;
class MergeParentUI;
class MergePrizeReveal;
class UserWallet;
struct Area;
struct ChangeMergeEpisode;
struct DoneWalletUpdate;
struct MergeCommons;
struct MiniGameStateChanged;

// The merge screen. Its header chooses the episode; this class then exchanges the board and hands the episode to the
// other parts: the scene with its prizes, the strip of items and the egg panel.
class MergeDialog : public AnimatedUIAsync<MergeDialog>
{
public:
    void SetInitialEpisode(std::string episodeId) { _initEpisodeId = std::move(episodeId); }  // before it starts
    void CloseDialog() { CloseAnimated(); }
    void CloseAnimated() override;

    void Created() override;
    void Started() override;
    void Destroyed() override;
    void Fields(FieldList& f) override;

private:
    void OnEpisodeChanged(const ChangeMergeEpisode& change);
    Task<> OpenBoard(ChangeMergeEpisode change, CancelToken token);
    void OnGameStateChanged(const MiniGameStateChanged& state);
    void ExecuteGameUpdate(const Area& episode);
    void DisposeMergeParent();
    Task<> OpenEpisode();
    Task<> ReplaceOutdatedBoard();
    Task<> ShowTutorialIfDue();
    Task<> BtnInfoClicked();

    Ref<MergeParentUI> _mergeParentUI;
    Ref<MergeContext> _boardPlace;
    Ref<MergeEggPanel> _eggPanel;
    Ref<MergePrizeReveal> _reveal;
    Ref<EggStrip> _strip;
    Ref<Button> _btnInfo;

    Service<AreasCollection> _areas;
    Service<UserWallet> _wallet;
    Service<IBankApi> _bank;
    Service<MergeGridData> _mergeGridData;
    Service<MergeCommons> _commons;
    Service<MergeInfoDialog::Factory> _infoFactory;
    Service<MergeTutorialDialog::Factory> _tutorialFactory;
    Service<Topic<ChangeMergeEpisode>> _changeEpisode;
    Service<Topic<MiniGameStateChanged>> _miniGameState;
    Service<Topic<DoneWalletUpdate>> _walletUpdates;

    Ref<MergeParent> _mergeParent;  // none while the next one is opened
    Latest _opening;
    std::string _initEpisodeId;
    int _episodeIndex = 0;
};
