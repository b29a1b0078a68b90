#pragma once
#include "Common/Scenes/SceneLoader.h"
#include "Common/Scenes/SceneRoots.h"
#include "Common/Scenes/StateManager.h"
#include "Common/ShellMessages.h"
#include "Engine/Services/Service.h"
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
    // The Load tasks end when the scene has changed, and fail with whatever failed.
    Task<> LoadGame();
    Task<> LoadMenu(bool unloadUnusedAssets, bool fromMiniGame = false);
    Task<> LoadMiniGame();

private:
    Task<> OpenMenu();

    Service<SceneLoader> _loader;
    Service<SceneRoots> _roots;
    Service<StateManager> _states;
    Service<Motions> _motions;
    Service<Assets> _assets;
    Service<Pictures> _pictures;
    Service<ILoadingPanel> _loading;
    Service<Topic<MenuOpened>> _menuOpenedPub;
    Service<Topic<GameOpened>> _gameOpenedPub;
    Service<Topic<MiniGameStateChanged>> _miniGameOpenedPub;
    bool _minigameLoaded = false;
};
