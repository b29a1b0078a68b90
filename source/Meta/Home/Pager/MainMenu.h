#pragma once
#include "Common/Controls/AccordionSlider.h"
#include "Common/Controls/Pager.h"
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
    void ActivateTab(int index);
    std::string GetActiveTab() const;

    void Created() override;
    void Started() override;
    void Update() override;
    void Fields(FieldList& f) override;

private:
    void ConnectTabs();
    void FitTabs();
    void OnPageReached(int index);
    bool IsPageOnTop() const;
    void ReturnHome();
    void OnMenuOpened();

    Ref<Pager> _hss;
    Ref<TabController> _tabController;
    Ref<AccordionList> _accordion;
    Ref<AccordionSlider> _accordionSlider;
    float _tabsWidth = 0;  // that the tabs were last fitted to
    Ref<SceneObject> _defaultBackPanel, _champPanel;

    Service<MenuState> _menuState;
    Service<StateManager> _states;
    Service<LoadingPanel> _loading;
    Service<PlayerLevels> _levels;
    Service<const Pointer> _pointer;
    Service<Topic<SwitchTabIndex>> _switchTab;
    Service<Topic<MenuOpened>> _menuOpened;
};
