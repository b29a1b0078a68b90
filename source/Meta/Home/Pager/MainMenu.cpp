#include "Meta/Home/Pager/MainMenu.h"

#include "Common/Controls/BackButton.h"
#include "Common/Layout/ToScreen.h"
#include "Common/Menu/MenuState.h"
#include "Common/Menu/PlayerLevels.h"
#include "Common/Scenes/LoadingPanel.h"
#include "Common/Scenes/StateManager.h"
#include "Engine/Interface/Pointer.h"
#include "Engine/Scene/Scene.h"

void MainMenu::Created()
{
    _switchTab->Subscribe(Life(), [this](const SwitchTabIndex& tab) {
        if (tab.Index >= 0) ActivateTab(tab.Index);
    });
    _menuOpened->Subscribe(Life(), [this](const MenuOpened&) {
        OnMenuOpened();
        ReturnHome();
    });
}

void MainMenu::Started()
{
    OnMenuOpened();
    _loading->Deactivate();
    _menuState->ActiveTab = HomeTabIndex;
    ConnectTabs();
    _hss->SetTargetImmidiate(HomeTabIndex);
}

void MainMenu::Update()
{
    FitTabs();
    if (_pointer->BackPressed() && IsPageOnTop()) ReturnHome();
}

std::string MainMenu::GetActiveTab() const { return _tabController->Items.at(size_t(_menuState->ActiveTab)).ItemName; }

// The menu behind a level keeps its page.
void MainMenu::ActivateTab(int index)
{
    if (_hss->Owner().IsActive()) _hss->SetTarget(index);
}

void MainMenu::ConnectTabs()
{
    _hss->OnSelectedIndexChanged = [this](int index) { OnPageReached(index); };
    int index = 0;
    for (Button* tab : _tabController->Owner().AllInChildren<Button>())
        tab->AddListener([this, page = index++] { ActivateTab(page); }, Life());
}

// The tabs share the bar's width, and the selected one has some more of it.
void MainMenu::FitTabs()
{
    constexpr float ExpandedExtraSize = 90;
    const float width = _accordion->Owner().Get<Rectangle>().Size().X;
    if (std::exchange(_tabsWidth, width) == width) return;
    const float least = (width - ExpandedExtraSize) / float(_tabController->Items.size());
    _accordion->SetElementSize(least, least + ExpandedExtraSize);
    _accordionSlider->SetElementSize(least, least + ExpandedExtraSize);
    _accordionSlider->Select(_menuState->ActiveTab).Complete();  // the tabs have their new places at once, too
}

void MainMenu::OnPageReached(int index)
{
    _menuState->ActiveTab = index;
    _tabController->ActivateItem(index);
    _accordion->ActivateElement(index);
    _accordionSlider->Select(index);
}

void MainMenu::OnMenuOpened()
{
    _states->SetGameState(GameStates::Menu);
    _defaultBackPanel->SetActive(!_levels->IsChampion());
    _champPanel->SetActive(_levels->IsChampion());
}

// Prizes fly to the home page and tutorials point at it, also when a level was started while it was sliding away.
void MainMenu::ReturnHome()
{
    if (_menuState->ActiveTab != HomeTabIndex) ActivateTab(HomeTabIndex);
}

// Neither a dialog nor something in the page itself that the back key closes first, such as the chat's stickers.
bool MainMenu::IsPageOnTop() const
{
    const SceneObject& pager = _hss->Owner();
    const auto hits = _pointer->HitAll(ToScreen(pager, pager.Get<Rectangle>().Inside()).Centre());
    const SceneObject* hit = hits.empty() ? nullptr : hits.front();
    while (hit && hit != &pager) hit = hit->Parent();
    return hit && !BackButton::HasWork(pager);
}

void MainMenu::Fields(FieldList& f)
{
    f.FIELDS(_hss, _tabController, _accordion, _accordionSlider, _defaultBackPanel, _champPanel);
}
