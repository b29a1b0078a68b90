#pragma once
#include "Engine/Interface/Button.h"

class DynamicTexts;
class MiniGameDefault;
class Scrivo;
class Template;

// Plays games that are mere logic: it has their sentence, a button that starts afresh, a panel for a loss, and the list
// of all games (BtnExit). The scene's own button leads back to the menu. See mini-games/default-ui.
class DefaultUI : public Component
{
public:
    void SetLevel(const Template& logic);  // in place of the game that is played
    void OnLost();                         // called by a game that can be lost

    void Created() override;
    void Started() override { SetLevel(*_logic); }
    void Fields(FieldList& f) override;

private:
    Task<> ShowTutorial();

    AssetRef<Template> _logic;  // has a MiniGameDefault
    Ref<SceneObject> _center, _lost;
    Ref<Button> _tutorial;
    Ref<Scrivo> _lblTutorial;
    std::vector<Ref<Button>> _btnRetry;  // beside the game, and on the panel

    Service<const DynamicTexts> _texts;
    Ref<MiniGameDefault> _game;
};
