#pragma once
#include "Board/Level/LevelTopics.h"
#include "Board/Rules/GridController.h"
#include "Common/Ads/AdManager.h"
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Network/NetworkCaller.h"
#include "Common/Sound/AudioPlayer.h"
#include "Common/Text/Scrivo.h"
#include "Gameplay/UI/LevelEnd/ReplayDialog.h"

class GridView;
class HudServices;
class ShopOpener;

// Offers more moves: for coins, the first time in a level also for an advert.
class OutOfMoveDialog : public AnimatedUIAsync<OutOfMoveDialog>
{
public:
    void Created() override;
    void Started() override;
    void CloseAnimated() override;  // the close button: the player gives up
    void Fields(FieldList& f) override;

private:
    void ShowTitle();
    int LossesInARow() const;
    Task<> ShowMoveCount();
    void ShowRewards();
    Task<> ShowTimer();

    Task<> OnKeepPlayingClicked();
    Task<> PlayAd();
    Task<> GrantMoves();
    Task<> OnCloseClicked();

    Ref<Button> _btnKeepPlaying, _btnAd;
    Ref<Scrivo> _txtAdTimer, _txtMoveCount, _txtExtraMove, _textCost, _txtLevelDiff, _textMoves;
    Ref<SceneObject> _objDiffIcon, _objAdTimer;
    Ref<Timeline> _extraMoveAnim;      // a second number of moves joins the first
    Ref<Timeline> _panelSwitcherAnim;  // to the warning that a gift will be lost
    Ref<SceneObject> _rewardBoard;
    AssetRef<Template> _rewardItem;
    AssetRef<AudioPlayer> _audioPlayer;  // of moves that were granted
    std::shared_ptr<const Core::ExtraMoveSteps> _steps;

    Service<HudServices> _services;
    Service<NetworkCaller> _networkCaller;
    Service<GridView> _gridView;
    Service<Core::GridController> _gridController;
    Service<const Core::LevelData> _levelData;
    Service<Topic<Core::BeforeMovePlay>> _beforeMovePub;
    Service<AdManager> _ads;
    Service<ShopOpener> _shop;
    Service<ReplayDialog::Factory> _replayFactory;

    Core::ExtraMovesData _data;  // of this opening
    bool _clicked = false;       // the player has decided; nothing else counts
    bool _panelSwitched = false;
};
