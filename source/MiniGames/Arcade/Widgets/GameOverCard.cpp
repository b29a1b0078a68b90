#include "MiniGames/Arcade/Widgets/GameOverCard.h"
#include "Common/Menu/DialogFlows.h"
#include "MiniGames/Arcade/MiniGameVisit.h"
#include "MiniGames/Arcade/MiniGamesCollection.h"

void GameOverCard::Created()
{
    OnPressOnce(*_btnContinue, [this] { return Leave(); });
}

Task<> GameOverCard::Show()
{
    _gameOver = true;
    co_await Delay(1.2, Life());
    Owner().SetActive(true);
    Scale(*_card, 0.6f, 0.3, {.Curve = OutBack, .From = true});
}

Task<> GameOverCard::Leave()
{
    if (!_visit->IsLeaving()) _collection->SetWin();
    return _visit->BackToMenu();
}
