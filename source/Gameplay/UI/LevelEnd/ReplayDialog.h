#pragma once
#include "Board/Level/GoalTracker.h"
#include "Board/Level/IViewProgressionData.h"
#include "Common/Analytics/AnalyticsManager.h"
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Network/NetworkCaller.h"
#include "Common/Shop/Coins/NoMoreLivesDialog.h"
#include "Common/Text/Scrivo.h"

class BoosterItem;
class HudServices;

// The end of a lost level, or of one that was left: what was reached, and another try for another heart.
class ReplayDialog : public AnimatedUIAsync<ReplayDialog>
{
public:
    void InitState(LevelCompletionState state) { _state = state; }  // before it starts

    void Started() override;
    void CloseAnimated() override;  // back to the menu
    void Fields(FieldList& f) override;

private:
    void ShowTitle();
    void ShowLevelGoals();
    void Report();
    Task<> Replay();
    void TakeBoosters();
    void PayForReplay();
    void ResetStreaks();

    Ref<Scrivo> _txtTitle, _txtDiffSubTitle, _txtMessage;
    Ref<SceneObject> _layoutDiff;  // shown for hard levels
    Ref<Button> _btnPlay;
    Ref<SceneObject> _boosterPanel;
    std::vector<Ref<BoosterItem>> _boosterItems;
    Ref<SceneObject> _goalBoard;
    AssetRef<Template> _goalItem;

    Service<HudServices> _services;
    Service<NetworkCaller> _networkCaller;
    Service<Core::GoalTracker> _goals;
    Service<const Core::LevelData> _levelData;
    Service<IViewProgressionData> _progression;
    Service<AnalyticsManager> _analytics;
    Service<NoMoreLivesDialog::Factory> _noMoreLives;

    LevelCompletionState _state = LevelCompletionState::Lost;
    bool _isLeaving = false;
};
