#pragma once

#include "Common/Controls/ScrollSnap.h"
#include "Common/Controls/TabController.h"
#include "Engine/Interface/Button.h"

class LoadingPanel;
class PlayerLevels;
class Pointer;
class StateManager;
struct MenuOpened;
struct MenuState;
struct SwitchTabIndex;

// The five pages of the menu: keeps the pager and the tab bar in step.
class MainMenu : public Component
{
public:
    void ActivateTab(int index) { _hss->SetTarget(index); }
    std::string GetActiveTab() const;

    void Init(MenuState& menuState, StateManager& states, LoadingPanel& loading, PlayerLevels& levels,
        const Pointer& pointer, Topic<SwitchTabIndex>& switchTab, Topic<MenuOpened>& menuOpened);
    void Started() override;
    void Update() override;
    void Fields(FieldList& f) override;

private:
    void ConnectTabs();
    void FitPager();
    void OnPageReached(int index);
    bool IsPageOnTop() const;
    void ReturnHome();
    void OnMenuOpened();
    float PageWidth() const;

    Ref<HorizontalScrollSnap> _hss;
    Ref<TabController> _tabController;
    Ref<SceneObject> _defaultBackPanel, _champPanel;
    float _fittedWidth = 0;

    MenuState* _menuState = nullptr;
    StateManager* _states = nullptr;
    LoadingPanel* _loading = nullptr;
    PlayerLevels* _levels = nullptr;
    const Pointer* _pointer = nullptr;
};
