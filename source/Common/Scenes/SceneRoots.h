#pragma once
#include "Engine/Base/Ref.h"

class GameParent;
class MainMenuParent;
class MiniGameParent;

// The roots of the scenes that are loaded now. Each enters itself.
struct SceneRoots
{
    Ref<GameParent> Game;
    Ref<MainMenuParent> Menu;
    Ref<MiniGameParent> MiniGame;
};
