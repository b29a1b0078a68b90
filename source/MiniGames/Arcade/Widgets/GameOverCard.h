#pragma once
#include "Engine/Interface/Button.h"

class MiniGamesCollection;
class MiniGameVisit;

// The end of a game that is played for no prize: its button ends the offer and leads back to the menu. Hidden until
// then; see mini-games/game-over.
class GameOverCard : public Component
{
public:
    Task<> Show();                                 // after a moment in which the player sees what went wrong
    Task<> Leave();                                // what its button does
    bool IsGameOver() const { return _gameOver; }  // whoever leaves now has not skipped the game

    void Created() override;
    void Fields(FieldList& f) override { f("_card", _card)("_btnContinue", _btnContinue); }

private:
    Ref<SceneObject> _card;
    Ref<Button> _btnContinue;
    Service<MiniGamesCollection> _collection;
    Service<MiniGameVisit> _visit;
    bool _gameOver = false;
};
