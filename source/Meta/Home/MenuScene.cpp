#include "Meta/Home/MenuScene.h"
#include "Common/Scenes/SceneRoots.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/SceneTree.h"
#include "Engine/Scene/Template.h"

void ComposeMenuScene(Scope& menu, std::span<const Feature> features)
{
    auto& assets = menu.Get<Assets>();
    auto& frame =
        assets.Load<Template>("scenes/MainMenu")->Copy(menu, menu.Get<SceneTree>().Root()).Get<MainMenuParent>();
    for (const Feature& feature : features)
        if (feature.AddToMenu) feature.AddToMenu(menu, frame.Dialogs());
    assets.Load<Template>("home/pages")->Copy(menu, frame.Pages());
}
