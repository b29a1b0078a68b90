#pragma once
#include "Board/Level/LevelTopics.h"
#include "Common/Controls/TabController.h"
#include "Common/Dialogs/AnimatedUI.h"
#include "Common/Network/NetworkCaller.h"
#include "Common/Tutorial/TutorialHighlight.h"
#include "Gameplay/UI/InputController.h"
#include "Gameplay/UI/PowerUps/PowerUpItem.h"
#include "Gameplay/Visual/GridView.h"

class PowerUpTutorialManager;

// A power-up waits for its target: all but the board's cells is dark, and the next tap uses it. The shuffle has a
// button of its own. A touch elsewhere takes it back.
class PowerUpPanel : public AnimatedUIAsync<PowerUpPanel>
{
public:
    void SetPowerUpItem(PowerUpItem& item) { _powerUpItem = item; }  // before it starts
    Scrivo& CountText() const { return *_txtCount; }                 // its item writes there how many are owned

    void Created() override;
    void Started() override;
    void Update() override;
    void Destroyed() override;
    void Fields(FieldList& f) override;

private:
    bool IsShuffle() const { return _powerUpItem->PowerUpType() == Core::PowerUpType::Shuffle; }
    void CreateGridHighlight();
    Task<> DisposeOnTutorialEnd();
    void ExecutePowerUpTask();
    void OnNeedMoveUpdate(const Core::BeforeMovePlay& move);
    void Close();

    Ref<TabController> _tabController;  // a page for each power-up, by its name
    Ref<Button> _btnShuffle;
    Ref<Scrivo> _txtCount;
    Ref<TutorialHighlight> _highlight;
    Service<HudServices> _services;
    Service<NetworkCaller> _networkCaller;
    Ref<GridView> _gridView{Service<GridView>()};
    Ref<InputController> _input{Service<InputController>()};
    Service<const PowerUpTutorialManager> _tutorial;
    Service<Topic<Core::NeedSwapModeChange>> _needSwapModePub;
    Service<Topic<Core::BeforeMovePlay>> _needMoveUpdate;
    Ref<PowerUpItem> _powerUpItem;
    bool _called = false;  // the power-up was used or taken back
};
