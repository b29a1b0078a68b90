#include "Gameplay/UI/GameplayCoreInstaller.h"
#include "Gameplay/UI/GamePlayInstaller.h"

void GameplayCoreInstaller::Init(Topic<GameOpened>& gameOpened, Topic<MenuOpened>& menuOpened, VelmoraScenes& scenes, LoadingPanel* panel)
{
    _scenes = &scenes;
    _loadingPanel = panel;
    gameOpened.Subscribe(Life(), [this](const GameOpened& opened) { OnGameOpened(opened); });
    menuOpened.Subscribe(Life(), [this](const MenuOpened&) { DestroyLastCore(); });
}

void GameplayCoreInstaller::OnGameOpened(const GameOpened& opened)
{
    if (opened.HardStart) return;
    DestroyLastCore();
    try { _gamePlayCore = Scope::Open(Owner().In(), ComposeLevel, *_place); }
    catch (...)
    {
        // Whoever opened the scene hears of it; the player goes back to the menu.
        _scenes->LoadMenu(true).Forget();
        if (_loadingPanel) _loadingPanel->Deactivate();
        throw;
    }
}
