#pragma once
#include "Common/Scenes/SceneLoader.h"
#include "Common/Scenes/SceneRoots.h"
#include "Common/Scenes/StateManager.h"
#include "Common/ShellMessages.h"
#include "Engine/Services/Topic.h"

class Assets;
class ILoadingPanel;
class Motions;
class Pictures;

// Changes between menu, levels and mini-games. Menu and level scene stay loaded and are only hidden, so that going back
// costs nothing. Who calls this covers the screen with the loading overlay first.
class VelmoraScenes : public Object
{
public:
    VelmoraScenes(SceneLoader& loader, SceneRoots& roots, StateManager& states, Motions& motions, Assets& assets,
        Pictures& pictures, ILoadingPanel& loading, Topic<MenuOpened>& menuOpened, Topic<GameOpened>& gameOpened,
        Topic<MiniGameStateChanged>& miniGameOpened);

    // The Load tasks end when the scene has changed, and fail with whatever failed.
    Task<> LoadGame();
    Task<> LoadMenu(bool unloadUnusedAssets, bool fromMiniGame = false);
    Task<> LoadMiniGame();

private:
    Task<> OpenMenu();

    SceneLoader& _loader;
    SceneRoots& _roots;
    StateManager& _states;
    Motions& _motions;
    Assets& _assets;
    Pictures& _pictures;
    ILoadingPanel& _loading;
    Topic<MenuOpened>& _menuOpenedPub;
    Topic<GameOpened>& _gameOpenedPub;
    Topic<MiniGameStateChanged>& _miniGameOpenedPub;
    bool _minigameLoaded = false;
};
