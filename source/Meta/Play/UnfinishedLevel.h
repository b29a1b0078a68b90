#pragma once
#include "Engine/Services/Topic.h"

class DynamicTexts;
class LoadingPanel;
class PlayerLevels;
class PlayerPrefsPro;
class Toast;
struct MenuOpened;
struct SceneRoots;

// Who closes the game in a level is told at the next start what that has cost. A service of the menu.
class UnfinishedLevel : public Object
{
public:
    UnfinishedLevel(Topic<MenuOpened>& menuOpened, PlayerPrefsPro& preferences, const PlayerLevels& levels,
        const DynamicTexts& texts, const LoadingPanel& loading, const SceneRoots& roots, Toast& toast);

private:
    Task<> TellLostHeart();

    const PlayerLevels& _levels;
    const DynamicTexts& _texts;
    const LoadingPanel& _loading;
    const SceneRoots& _roots;
    Toast& _toast;
};
