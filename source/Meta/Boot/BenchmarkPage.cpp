#include "Meta/Boot/BenchmarkPage.h"

#include "Common/Scenes/VelmoraScenes.h"
#include "Engine/Scene/Scene.h"
#include "Meta/Boot/PreLoad.h"

// Menu and level are not merely loaded: they begin only when they are told that they have been opened.
void BenchmarkPage::Started()
{
    LeavesBy(*_btnPreLoad, [&project = Owner().In()] { PreLoad::LoadNextScene(project); });
    LeavesBy(*_btnLoad, [this] { _loader->Load("Loading", SceneLoader::Mode::Single); });
    LeavesBy(*_btnMainMenu, [this] { _scenes->LoadMenu(false).Forget(); });
    LeavesBy(*_btnGame, [this] { _scenes->LoadGame().Forget(); });
}

void BenchmarkPage::LeavesBy(Button& button, std::function<void()> openScene)
{
    const auto leave = [this, openScene] {
        Owner().Destroy();
        openScene();
    };
    button.AddListener(leave, Life());
}

void BenchmarkPage::Fields(FieldList& f) { f.FIELDS(_btnPreLoad, _btnLoad, _btnMainMenu, _btnGame); }
