#include "Meta/Home/MenuScene.h"

#include "Common/Scenes/MainMenuParent.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/SceneTree.h"
#include "Engine/Scene/Template.h"
#include "Meta/Home/MainMenuSequencer.h"
#include "Meta/Home/SkipAnimPanel.h"

static void AddSequencer(Scope& menu, SceneObject& pages)
{
    auto& steps = menu.Add<MenuSteps>(FindMenuSteps(menu, pages));
    steps.PreparePrize();  // a menu that has just been made is seen before its sequence runs
    pages.Get<SkipAnimPanel>().Follow(menu.Add<MainMenuSequencer>());
}

void ComposeMenuScene(Scope& menu, std::span<const Feature> features)
{
    auto& assets = menu.Get<Assets>();
    auto& frame =
        assets.Load<Template>("scenes/MainMenu")->Copy(menu, menu.Get<SceneTree>().Root()).Get<MainMenuParent>();
    for (const Feature& feature : features)
        if (feature.AddToMenu) feature.AddToMenu(menu, frame.Dialogs());
    AddSequencer(menu, assets.Load<Template>("home/pages")->Copy(menu, frame.Pages()));
}
