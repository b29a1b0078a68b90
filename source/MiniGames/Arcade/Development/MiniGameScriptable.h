#pragma once
#include "Engine/Scene/Scene.h"
#include "MiniGames/Arcade/MiniGameCatalogue.h"

class BaseBoard;
class Button;
class DynamicTexts;
class MiniGameVisit;
struct MenuOpened;
struct MiniGameStateChanged;

// For developers: a list of every game, offered or not, to start with a tap. ./play --mini-game list opens it, and so
// does a button with BtnExit.
class MiniGameScriptable : public Component
{
public:
    static SDictionary<std::string, MiniGameRef> Games(const MiniGameCatalogue& catalogue);  // by name
    static void Show(Scope& scene);                                                          // over the scene

    void Created() override;
    void Fields(FieldList& f) override;

private:
    void KeepMenuQuiet();

    Ref<BaseBoard> _list;
    Ref<Button> _btnClose;
    Service<const MiniGameCatalogue> _catalogue;
    Service<MiniGameVisit> _visit;
    Service<DynamicTexts> _texts;
    Service<Topic<MenuOpened>> _menuOpened;
    Service<Topic<MiniGameStateChanged>> _stateChanged;
};

// Starts the game of that name; "list" opens the launcher over the menu. Throws for an unknown name.
Task<> LaunchMiniGame(Scope& project, std::string name);
