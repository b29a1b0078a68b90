#include "Meta/MenuScene.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/SceneTree.h"
#include "Engine/Scene/Template.h"
#include "Meta/Home/FirstPage.h"

void AddMenuComponents(ComponentTypes& types) { types.Add<FirstPage>(); }

void ComposeMenuScene(Scope& scene)
{
    scene.Add<HomeServices>(scene);
    scene.Get<Assets>().Load<Template>("scenes/MainMenu")->Copy(scene, scene.Get<SceneTree>().Root());
}
