#include "Meta/Boot/BenchmarkPage.h"

#include "Common/Scenes/SceneLoader.h"
#include "Engine/Scene/Scene.h"

void BenchmarkPage::Started()
{
    Opens(*_btnLoad, "Loading");
    Opens(*_btnMainMenu, "MainMenu");
    Opens(*_btnGame, "Game");
}

void BenchmarkPage::Opens(Button& button, const char* scene)
{
    const auto open = [this, scene] {
        Owner().Destroy();
        _loader->Load(scene, SceneLoader::Mode::Single);
    };
    button.AddListener(open, Life());
}

void BenchmarkPage::Fields(FieldList& f)
{
    f("_btnLoad", _btnLoad)("_btnMainMenu", _btnMainMenu)("_btnGame", _btnGame);
}
